import type { Services } from './World';

/** A tariff: what it costs a month and the services that it includes. */
export interface Rate {
  id: string;
  name: string;
  description: string;
  cost: number;
  services: string[];
}

interface ServiceDescription {
  name: string;
  description: string;
  type: keyof typeof SERVICE_TYPES;
  cost: number;
  visible: boolean;
}

export const SERVICE_TYPES = { subscription: 1, instant: 2, pluggable: 3, limitation: 4 } as const;

/** What a tariff allows its customer; it has no price, and he does not see it. */
const limitation = (name: string): ServiceDescription => ({
  name,
  description: '',
  type: 'limitation',
  cost: 0,
  visible: false,
});

/** Every service that can be part of a tariff, by its code name. */
export const SERVICES: Record<string, ServiceDescription> = {
  Observation: {
    name: 'Live position',
    description: 'See where the vehicle is and how it is doing.',
    type: 'subscription',
    cost: 4.9,
    visible: true,
  },
  RouteRequest: {
    name: 'Routes',
    description: 'See where the vehicle has been.',
    type: 'pluggable',
    cost: 1,
    visible: true,
  },
  EventsHistory: {
    name: 'History',
    description: 'Look up what happened to the vehicle.',
    type: 'pluggable',
    cost: 1,
    visible: true,
  },
  DriveScoring: {
    name: 'Score of driving',
    description: 'See how smoothly the vehicle is driven.',
    type: 'pluggable',
    cost: 2,
    visible: true,
  },
  Evacuation: {
    name: 'Help on the road',
    description: 'Call for help from the main menu.',
    type: 'pluggable',
    cost: 2.5,
    visible: true,
  },
  PushNotification: limitation('Notices on the phone'),
  EmailNotification: limitation('Notices by e-mail'),
  SmsNotification: limitation('Notices by text message'),
  SocNotification: limitation('Notices to the control room'),
  LoginPasswordChange: limitation('Change of login and password'),
  BillingInfo: limitation('Contract details'),
  PrivacySettings: limitation('Privacy settings'),
  GeozoneQuantity: limitation('Zones and places'),
  POIAdditionFromAdressSearch: limitation('Places from addresses'),
};

export const RATES: Record<string, Rate> = {
  '11': {
    id: '11',
    name: 'Essential',
    description: 'Position, routes and history',
    cost: 6.9,
    services: [
      ...['Observation', 'RouteRequest', 'EventsHistory'],
      ...['PushNotification', 'EmailNotification'],
    ],
  },
  '12': {
    id: '12',
    name: 'Complete',
    description: 'Everything, with help on the road',
    cost: 11.4,
    services: [
      ...['Observation', 'RouteRequest', 'EventsHistory', 'DriveScoring', 'Evacuation'],
      ...['PushNotification', 'EmailNotification', 'SmsNotification', 'SocNotification'],
    ],
  },
  '21': {
    id: '21',
    name: 'Private customer',
    description: 'The account itself',
    cost: 0,
    services: [
      ...['LoginPasswordChange', 'BillingInfo', 'PrivacySettings'],
      ...['GeozoneQuantity', 'POIAdditionFromAdressSearch'],
    ],
  },
};

/** The services of a tariff as they are for a new customer: all enabled. */
export function servicesOf(rate: Rate): Services {
  return Object.fromEntries(rate.services.map((codeName) => [codeName, 1]));
}
