/** A call for help in the form of a tracker's own packet with one event, sent to where those go. */
export type HelpRequestPacket = ReturnType<typeof makeHelpRequestPacket>;

const CALL_FOR_HELP = 77;
const RAW_EVENT = 21;

/** The time is the phone's, in milliseconds. */
export function makeHelpRequestPacket(imei: string, time: number) {
  const seconds = Math.floor(time / 1000);
  return {
    packet: {
      events: { event: { id: CALL_FOR_HELP }, time: seconds },
      point: { time: seconds },
      raw_event: RAW_EVENT,
      received: seconds,
      from_log: false,
      uid: imei,
      type: 'ud',
    },
  };
}
