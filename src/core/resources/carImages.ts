import { appDomain } from '#core/system/appDomain';

/** The pictures of vehicles; the table of all others comes after the entrance, which shows none of them. */
appDomain.images = {
  CarTypeDefault: { faIcon: { style: 'car' } },
  CarType2: { faIcon: { style: 'truck' } },
  CarType3: { faIcon: { style: 'motorbike' } },
};
