import { randomUUID } from 'node:crypto';
import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { fixes } from '../world/driving';
import { type RouteOrder, statusOf } from '../world/routeOrders';
import { metresBetween } from '../world/town';
import { lookUp } from '../world/World';
import { checkForm, writePoint } from './routes';

const ROUTES = 'POST data/v1_5/tavro_gr';

/** Routes of past periods: they are ordered, prepared, fetched and then deleted. */
export const pages: Pages = {
  [`${ROUTES}/gr_get_route`]: (context) => {
    if (context.text('n') !== 'route') reject('an unknown n');
    checkForm(context);
    const [from, to] = [context.wholeNumber('start_time'), context.wholeNumber('finish_time')];
    if (from >= to) reject('a period without a length');
    const { imei } = context.vehicles('tracker/imei')[0] ?? reject('no imei');
    const id = randomUUID();
    context.world.routeOrders[id] = { id, imei, from, to, placed: context.now };
    return { route: { rid: id } };
  },

  [`${ROUTES}/gr_get_list`]: (context) => {
    const { vehicles } = context.account();
    const orders = Object.values(context.world.routeOrders).filter(({ imei }) => vehicles.includes(imei));
    return { route: orders.map((order) => ({ rid: order.id, status: statusOf(order, context.now) })) };
  },

  [`${ROUTES}/download/gr_get_file`]: (context) => {
    const order = findOrder(context);
    if (statusOf(order, context.now) !== 'done') reject('an order that is not done');
    const { motion } = context.world.vehicles[order.imei];
    const way = fixes(motion, order.from, Math.min(order.to, context.seconds));
    const metres = way.slice(1).reduce((sum, fix, index) => sum + metresBetween(way[index], fix), 0);
    return { tracker: [{ imei: order.imei, mileage: (metres / 1000).toFixed(3), p: way.map(writePoint) }] };
  },

  [`${ROUTES}/gr_delete_route`]: (context) => {
    delete context.world.routeOrders[findOrder(context).id];
    return {};
  },
};

function findOrder(context: Context): RouteOrder {
  const { vehicles } = context.account();
  const order = lookUp(context.world.routeOrders, context.text('rid'));
  return order && vehicles.includes(order.imei) ? order : reject('an unknown rid');
}
