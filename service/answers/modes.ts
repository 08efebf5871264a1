import type { Pages } from '../Context';
import { reject } from '../Refusal';
import { carryOut, commandsOf } from '../world/commands';
import { writeFlag } from '../xml';

const PAGES = 'accounts/v1_5/af';

export const pages: Pages = {
  [`GET ${PAGES}/contractmodes.aspx`]: (context) => {
    const { privacyMode, armed } = context.contract();
    const write = (codename: string, name: string, isOn = false) => ({
      active: writeFlag(isOn),
      codename,
      name,
    });
    return {
      modes: {
        mode: [write('PrivacyMode', 'Privacy mode', privacyMode), write('Security', 'Parking guard', armed)],
      },
    };
  },

  [`GET ${PAGES}/contractmodeset.aspx`]: (context) => {
    const vehicle = context.contract();
    const command = context.text('command');
    if (!['SetOn', 'SetOff'].includes(command)) reject('an unknown command');
    const isOn = command === 'SetOn';
    const mode = context.text('mode');
    if (mode === 'Security') vehicle.armed = isOn;
    else if (mode === 'PrivacyMode') {
      const wanted = commandsOf(vehicle).find(
        ({ codeName }) => codeName === (isOn ? 'PrivacyModeOn' : 'PrivacyModeOff'),
      );
      carryOut(wanted ?? reject('a vehicle that knows no privacy'), vehicle, context.seconds);
    } else reject('an unknown mode');
    return {};
  },
};
