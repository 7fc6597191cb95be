import { crc32 } from '../platform/crc32';
import { meshEvents } from '../platform/mesh';
import { recordCalls } from '../platform/mesh/testing';
import { parseImage } from './image';
import { PevorkOtaHelper } from './PevorkOtaHelper';
import { Run } from './Run';
import { type OtaFamily, Transfer } from './Transfer';
import { ZundaOtaHelper } from './ZundaOtaHelper';

jest.useFakeTimers();

const counting = (length: number, first = 0) => Array.from({ length }, (_, at) => (first + at) & 0xff);
const SECURITY = counting(16, 200);
const TRAILER = [...counting(16), 0x1a, 0x86, 0x2a, 0xdb, 0x23, 0x85, 0xc1, 0xef, ...SECURITY];

/** A transfer to a device whose every word the test speaks itself. */
async function begin(family: OtaFamily, file: number[], chunkSize = 20, sendResult = 0) {
  const calls = recordCalls({ sendPacket: sendResult });
  const percents: number[] = [];
  const run = new Run(percent => percents.push(percent));
  const device = {
    run,
    percents,
    result: undefined as string | undefined,
    writes: () => calls.flatMap(call => (call[0] === 'sendPacket' ? [[...call[1]]] : [])),
    flags: () => calls.map(call => call[3]),
    async notify(...data: number[]) {
      meshEvents.emit('onDataReceived', { uuid: family.command.toUpperCase(), data });
      await jest.advanceTimersByTimeAsync(500);
    },
    async finishWrites(count = 1) {
      for (let done = 0; done < count; done++) {
        const [, data, , , , uuid] = calls.at(-1) as ['sendPacket', number[], number, boolean, string, string];
        meshEvents.emit('onDataSent', { uuid, data });
        await jest.advanceTimersByTimeAsync(500);
      }
    },
  };
  family.install(new Transfer(run, family, chunkSize), parseImage(Uint8Array.from(file))).then(
    () => (device.result = 'done'),
    error => (device.result = error.message),
  );
  await jest.advanceTimersByTimeAsync(200);
  return device;
}

test('the check value is that of the usual CRC-32', () => {
  expect(crc32([...'123456789'].map(digit => digit.charCodeAt(0)))).toBe(-873187034);
});

describe('a Zunda device', () => {
  const digits = [...'123456789'].map(digit => digit.charCodeAt(0));

  test('gets size, chunks, check value and, when it asks, the security bytes, but never the trailer', async () => {
    const device = await begin(ZundaOtaHelper, [...digits, ...TRAILER], 4);
    await device.notify(0);
    await device.notify(0);
    await device.finishWrites(3);
    await device.notify(11);
    expect(device.result).toBeUndefined();
    await device.notify(0);

    expect(device.writes()).toEqual([
      [1],
      [2, 9, 0, 0, 0],
      [49, 50, 51, 52],
      [53, 54, 55, 56],
      [57],
      [3, 0x26, 0x39, 0xf4, 0xcb],
      [9, ...SECURITY],
    ]);
    expect(device.flags()).not.toContain(true);
    expect([device.percents, device.result]).toEqual([[44, 88, 100], 'done']);
  });

  test('gets the last bytes of a file without a trailer as its security bytes', async () => {
    const device = await begin(ZundaOtaHelper, digits);
    await device.notify(0);
    await device.notify(0);
    await device.finishWrites();
    await device.notify(11);
    expect(device.writes().at(-1)).toEqual([9, 0, 0, 0, 0, 0, 0, 0, ...digits]);
  });

  test.each([11, 16, -1])('ends it by answering the size with %i', async status => {
    const device = await begin(ZundaOtaHelper, digits);
    await device.notify(0);
    await device.notify(status);
    expect([device.writes().length, device.result]).toEqual([2, `command 2 was refused with ${status & 0xff}`]);
  });
});

describe('a Pevork device', () => {
  test('gets no chunk across the end of a block, and nothing more until it has stored the block', async () => {
    const device = await begin(PevorkOtaHelper, [...counting(2020), ...TRAILER], 900);
    await device.notify(16, 1, 1);
    await device.finishWrites(4);
    expect(device.writes().map(({ length }) => length)).toEqual([17, 7, 900, 900, 200]);
    await device.notify(17);
    await device.finishWrites();
    await device.notify(16, 3, 1);

    const writes = device.writes();
    expect(writes.slice(0, 2)).toEqual([
      [1, ...counting(12), 0, 0, 0, 0],
      [2, 4, 5, 12, 0, 0, 0],
    ]);
    expect(writes.slice(5)).toEqual([counting(8, 2012), [3, 4, 5, ...SECURITY], [4]]);
    expect(device.flags()).toEqual([false, false, true, true, true, true, false, false]);
    expect(device.result).toBe('done');
  });

  test.each([
    [[16, 1, 0], 4],
    [[16], 1],
    [[7], 7],
  ])('ends it by answering %j, and is not told to finish', async (reply, status) => {
    const device = await begin(PevorkOtaHelper, counting(40));
    await device.notify(16, 9, 1);
    await device.notify(...reply);
    expect([device.writes().length, device.result]).toEqual([1, `command 1 was refused with ${status}`]);
  });
});

describe.each([ZundaOtaHelper, PevorkOtaHelper])('either family, %#,', family => {
  test('fails after ten silent seconds, without repeating anything', async () => {
    const device = await begin(family, counting(40));
    await jest.advanceTimersByTimeAsync(9900);
    expect(device.result).toBeUndefined();
    await jest.advanceTimersByTimeAsync(200);
    expect([device.writes().length, device.result]).toEqual([1, expect.stringContaining("wasn't answered")]);
  });

  test('fails when the link refuses a write', async () => {
    expect((await begin(family, counting(40), 20, 3)).result).toContain('refused a write with 3');
  });

  test('sends nothing more once its run has ended', async () => {
    const device = await begin(family, counting(40));
    meshEvents.emit('onDataReceived', { uuid: family.command, data: family === ZundaOtaHelper ? [0] : [16, 1, 1] });
    device.run.end();
    await jest.advanceTimersByTimeAsync(20_000);
    expect([device.writes().length, device.result]).toEqual([1, undefined]);
  });
});
