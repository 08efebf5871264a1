import { randomUUID } from 'node:crypto';
import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import type { Review, ReviewGroup } from '../world/reviews';
import type { Vehicle } from '../world/World';
import type { Data } from '../xml';
import { checkFile } from './resourceServer';

const NOT_OPEN = 100701;
const NOT_WHOLE = 100702;

const PAGES = 'accounts/v1_5/af';

export const pages: Pages = {
  [`GET ${PAGES}/technicalcontrolsget.aspx`]: (context) => ({
    technicalcontrols: context
      .vehiclesOf()
      .flatMap((vehicle) => findReviews(context, vehicle).map((review) => writeReview(review, vehicle))),
  }),

  [`GET ${PAGES}/technicalcontrolneedget.aspx`]: (context) => ({
    technicalcontrolneed: isNeeded(context, context.contract('contractId')),
  }),

  [`GET ${PAGES}/technicalcontrolstatusget.aspx`]: (context) => {
    const { checks, photos } = findReview(context);
    return {
      technicalchecks: writeGroups(checks, 'checklist', ({ id, name, description, isFine }) => ({
        id,
        name,
        description,
        value: isFine,
      })),
      technicalphotos: writeGroups(photos, 'photolist', ({ id, name, description, codeName, guid }) => ({
        id,
        name,
        description,
        codename: codeName,
        value: guid && true,
        guid,
      })),
    };
  },

  [`POST ${PAGES}/technicalcontrolchecksset.aspx`]: (context) => {
    const review = findOpenReview(context);
    const { checks } = JSON.parse(context.asked.body) as { checks: { id: number; value: unknown }[] };
    const known = review.checks.flatMap(({ items }) => items);
    for (const { id, value } of checks) {
      const check = known.find((one) => one.id === id) ?? reject('no check of this review');
      check.isFine = typeof value === 'boolean' ? value : reject('an answer that is neither yes nor no');
    }
    return { technicalcontrolneed: isNeeded(context, context.contract('contractId')) };
  },

  [`POST ${PAGES}/technicalcontrolphotoset.aspx`]: (context) => {
    const review = findOpenReview(context, 'contractid');
    checkFile(context, 'image/jpeg');
    const id = context.wholeNumber('technicalphotoid');
    const photo = review.photos.flatMap(({ items }) => items).find((one) => one.id === id);
    if (!photo) return reject('no photo of this review');
    photo.guid = randomUUID();
    return {};
  },

  [`POST ${PAGES}/vehicledamagephotoadd.aspx`]: (context) => {
    const review = findOpenReview(context, 'contractid');
    checkFile(context, 'image/jpeg');
    review.damages++;
    return {};
  },

  [`GET ${PAGES}/technicalcontrolcomplete.aspx`]: (context) => {
    const review = findOpenReview(context);
    const isWhole =
      review.checks.every(({ items }) => items.every(({ isFine }) => isFine !== undefined)) &&
      review.photos.every(({ items }) => items.every(({ guid }) => guid));
    if (!isWhole) throw new Refusal(NOT_WHOLE, 'Something is missing.');
    review.end = context.seconds;
    return {};
  },
};

const findReviews = ({ world }: Context, { profileId }: Vehicle): Review[] =>
  world.reviews.filter(({ contractId }) => contractId === profileId);

/** A vehicle needs a review while one of its own is open. */
const isNeeded = (context: Context, vehicle: Vehicle): boolean =>
  findReviews(context, vehicle).some(({ end }) => !end);

function findReview(context: Context, field = 'contractId'): Review {
  const id = context.wholeNumber('technicalcontrolid');
  const reviews = findReviews(context, context.contract(field));
  return reviews.find((review) => review.id === id) ?? reject('no review of this contract');
}

function findOpenReview(context: Context, field?: string): Review {
  const review = findReview(context, field);
  if (review.end) throw new Refusal(NOT_OPEN, 'This review is completed.');
  return review;
}

const writeReview = (
  { id, start, end = 0, checks }: Review,
  { profileId, regCode, name }: Vehicle,
): Data => ({
  technicalcontrolid: id,
  contractid: profileId,
  issucceed: Boolean(end) && checks.every(({ items }) => items.every(({ isFine }) => isFine)),
  regcode: regCode,
  trackername: name,
  timestart: start,
  timeend: end,
});

const writeGroups = <Item>(
  groups: ReviewGroup<Item>[],
  listName: string,
  writeItem: (item: Item) => Data,
): Data[] =>
  groups.map(({ codeName, name, description, items }) => ({
    codename: codeName,
    name,
    description,
    [listName]: items.map(writeItem),
  }));
