type Parameter = {
  name: string;
  codename: string;
  defaultvalue?: string;
  length?: number;
  /** What the value has to match; without one, up to 32 letters and digits. */
  regexp?: string;
  regexhint?: string;
};

/** A command for those who look after the units. */
type AdminCommand = {
  id: string;
  codename: string;
  name: string;
  description: string;
  parameters: { parameter: Parameter[] };
};

/** The code is the command's own, and nobody types it. */
const CODE: Parameter = { name: 'code', codename: 'code' };

export const ADMIN_COMMANDS: AdminCommand[] = [
  {
    id: '2101',
    codename: 'RestartRequest',
    name: 'Restart the unit',
    description: 'The unit is silent for a minute.',
    parameters: { parameter: [CODE] },
  },
  {
    id: '2102',
    codename: 'SetPositionInterval',
    name: 'Interval of positions',
    description: 'How often the unit tells where it is.',
    parameters: {
      parameter: [
        CODE,
        {
          name: 'interval',
          codename: 'Seconds',
          defaultvalue: '30',
          length: 4,
          regexp: '^[1-9]\\d{0,3}$',
          regexhint: '1 to 9999',
        },
        { name: 'profile', codename: 'Profile' },
      ],
    },
  },
];
