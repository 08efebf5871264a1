import { expect, test } from 'vitest';
import { Command } from './Command';
import { CommandHelper } from './CommandHelper';
import { FotaCommand } from './FotaCommand';
import type { CommandDesc } from './ICommand';
import type { FotaParams } from './IFotaCommand';
import { KNOWN_DESCS } from './KNOWN_DESCS';

const {
  PING_GET,
  ACCESS_REQUEST,
  PARAMETER_GET,
  LOG_LDA,
  LOG_LD,
  ERROR,
  FOTA_SU_START,
  FOTA_SU_STOP,
  FOTA_SU_END,
  FOTA_DATA,
  FOTA_REQ,
} = KNOWN_DESCS;

const toBytes = (text: string) => text.split(' ').map((byte) => Number.parseInt(byte, 16));

const make = Command.create;

function makeFota(desc: CommandDesc, params?: FotaParams): FotaCommand {
  const command = new FotaCommand();
  command.setDesc(desc);
  if (params) command.setParams(params);
  return command;
}

function read(bytes: readonly number[]): Command {
  const command = new Command();
  expect(command.parsePacket(bytes)).toBe(true);
  return command;
}

const parameterRequest = () => {
  const command = make(PARAMETER_GET);
  Command.fillParameterCommand(command, 17, 0, 2);
  return command;
};

test.each<[Command, string]>([
  [make(PING_GET), '10 55 01 01 55 23 06 90 00 e0 10 03 6d ac 78 18'],
  [make(ACCESS_REQUEST), '10 55 01 01 55 23 06 94 00 e4 10 03 71 a2 f1 ea'],
  [Command.createActivationCommand(4, 1), '10 55 01 01 55 23 0a 11 00 04 01 68 10 03 68 32 9c 95'],
  [parameterRequest(), '10 55 01 01 55 23 12 20 00 11 00 00 00 02 00 57 10 03 da c9 72 50'],
  [make(LOG_LDA, [0x10, 0xc8, 0]), '10 55 01 01 55 23 0c 35 00 10 10 c8 00 97 10 03 89 66 dd a4'],
  [makeFota(FOTA_SU_START), '10 55 01 01 55 23 12 59 00 00 00 00 00 00 00 3d 10 03 08 ee 26 51'],
  [makeFota(FOTA_SU_STOP), '10 55 01 01 55 23 08 59 00 02 25 10 03 05 00 f1 21'],
  [
    makeFota(FOTA_SU_END, { crc32: 0x12345678 }),
    '10 55 01 01 55 23 12 59 00 01 31 78 56 34 12 05 10 03 74 e9 a3 8e',
  ],
  [
    makeFota(FOTA_DATA, { blockRequest: 2, firmwareData: [0xaa, 0xbb, 0xcc] }),
    '10 55 01 01 55 23 18 61 00 83 02 00 51 00 00 aa bb cc 02 10 03 bd 44 cb cf',
  ],
])('%s travels as %s', (command, text) => {
  expect(command.getPacketHexString(' ')).toBe(text);
  const received = read(toBytes(text));
  expect(received.getData()).toEqual(command.getData());
  expect(received.getEscapedPacketHexString(' ')).toBe(text);
});

test.each([
  // Lengths that take one byte, a doubled one and two.
  [1, '0123456789012345'],
  [4, undefined],
  [5, undefined],
  [124, undefined],
  [125, undefined],
  [300, '012345678901234'],
  [0, '01234567890123'],
])('a frame with %i bytes and the IMEI %s comes through chunks of any size', (length, imei) => {
  // A doubled mark before 0x03 is no end.
  const data = Array.from({ length }, (_, index) => [0x10, 0x03, 0x10, 0x10, 0xff][index % 5]);
  const sent = new Command();
  if (imei) sent.setImei(imei);
  sent.setDesc(LOG_LD);
  sent.setData(data);
  const bytes = sent.getPacket();
  for (const size of [1, 7, 20, bytes.length]) {
    const command = new Command();
    const answers: boolean[] = [];
    for (let start = 0; start < bytes.length; start += size)
      answers.push(command.parsePacket(bytes.slice(start, start + size)));
    expect(answers.indexOf(true)).toBe(answers.length - 1);
    expect(command.getDesc()).toBe(LOG_LD);
    expect([command.getData() ?? [], command.getImei()]).toEqual([data, imei ?? null]);
    expect(command.getPacket()).toEqual(bytes);
  }
});

test('a frame of an unknown kind is read, one that holds less than it tells is not', () => {
  const unknown = read(make({ id: 0x3f, type: 3, name: '' }, [7]).getPacket());
  expect(unknown.getDesc()).toEqual({ id: 0x3f, type: 3, name: 'UNKNOWN_PACKET', unknown: true });
  expect(unknown.getData()).toEqual([7]);
  const crc = [0, 0, 0, 0];
  expect(read([0x10, 0x55, 1, 1, 0x10, 3, ...crc]).getDesc()).toBe(null);
  for (const control of [0x33, 0x03, 0x63])
    expect(() => read([0x10, 0x55, 1, 1, 0x55, control, 6, 0x90, 0, 0x10, 3, ...crc])).toThrow();
});

test('a parameter is read from the answer; without data there is none', () => {
  const answer = make(KNOWN_DESCS.PARAMETER_RESPONSE, [27, 0, 0, 0, 0x2c, 1, 0x64, 0xff]);
  const parameter = Command.parseParameterCommand(answer);
  expect(String(parameter)).toBe('id: 27, offset: 0, size: 300, value: 64 ff');
  expect(parameter.toString(true)).toBe('id: 27, offset: 0, size: 300, value: 65380');
  expect(() => Command.parseParameterCommand(make(KNOWN_DESCS.PARAMETER_RESPONSE))).toThrow();
  expect(Command.createErrorCommand(0x24).getData()).toEqual([0x24, 0, 0, 0]);
});

test.each<[CommandDesc, number[], string, FotaParams | undefined]>([
  [FOTA_SU_END, [1, 0x31, 1, 0, 0, 0x80], 'FOTA_SU_END', { loaderLaunchMode: 1, crc32: 0x80000001 }],
  [FOTA_REQ, [3, 0x10, 0x10, 1], 'FOTA_REQ', { blockRequest: 0x1010, bank: 1 }],
  [KNOWN_DESCS.FOTA_SU_START_RESPONSE, [4], 'FOTA_SU_END_FAILED_RESPONSE', undefined],
  [KNOWN_DESCS.FOTA_SU_START_RESPONSE, [9], 'FOTA_UNKNOWN', undefined],
])('the status tells what the update frame %o is', (desc, data, name, params) => {
  const command = FotaCommand.isFotaCommand(make(desc, data).getPacket()) || undefined;
  expect(command?.getDesc()?.name).toBe(name);
  if (params) expect(command?.getParams()).toMatchObject(params);
  else expect(command?.getParams()).toBe(undefined);
});

test('other frames do not belong to the update, and a status is needed', () => {
  expect(FotaCommand.isFotaCommand(make(ERROR, [1]).getPacket())).toBe(false);
  expect(() => FotaCommand.isFotaCommand(make(FOTA_REQ).getPacket())).toThrow();
  const late = makeFota(FOTA_DATA, { blockRequest: 821 });
  expect(late.getData()?.slice(3, 5)).toEqual([0x41, 0]);
  expect(String(late.getParams())).toBe('blockRequest: 821, blockOffset: 65, mode: 0');
});

test('times count from the year 2000 on the clock of the phone', () => {
  expect(CommandHelper.dateToData(new Date(2000, 0, 2))).toEqual([0x80, 0x51, 1, 0]);
  const now = new Date(2027, 6, 31, 12, 30, 5);
  expect(CommandHelper.dataToDate(CommandHelper.dateToData(now))).toEqual(now);
  expect(CommandHelper.toLittleEndian(0x12345, 2)).toEqual([0x45, 0x23, 1]);
});
