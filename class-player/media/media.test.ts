/*
 * Tests the parts that bring a class's media and events to the learner: putting events in order,
 * connecting to the gateway, choosing hosts and relays, editing SDP and reporting statistics.
 * Tests that depend on time use fake timers, so retries and polls run without real waiting.
 * EventOrder reads its history from small fetchPage stubs, while the connection test runs against
 * the sample classroom.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import { audienceOf } from '@kovani/sample/service/classroom/gateway/plugins';
import { fixtures } from '@kovani/sample/service/fixtures';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { startSampleClass } from '@kovani/sample/testClass';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { EventOrder } from './EventOrder';
import { getWsServer, pickByUid, Relays } from './gateway/gatewayServers';
import { JanusConnectionFactory } from './JanusConnection';
import { StreamingListenerPlugin } from './plugins/StreamingListenerPlugin';
import { withAudioBitrate, withOpusNack } from './sdp';
import { WebRtcStatsCollector } from './WebRtcStatsCollector';

describe('EventOrder', () => {
  // Each row gives the live ids, the ids in the history, the ids delivered and the number of calls
  // to onWrongOrder. In the first row the second 3 is dropped and 5 waits for 4; the history
  // supplies 4 and also 6, which never came live. In the last row the history fills in 2, but 4 is
  // still missing before the buffered 5.
  it.each([
    ['fills a gap from the history', [1, 2, 3, 3, 5], [4, 5, 6], [1, 2, 3, 4, 5, 6], 0],
    ['gives up when the history has the gap too', [1, 2, 3, 5], [5], [1, 2, 3], 1],
    ['gives up when the history is empty', [1, 2, 3, 5], [], [1, 2, 3], 1],
    ['notices a gap among the buffered events', [1, 3, 5], [2, 3], [1, 2, 3], 1],
  ])('%s', async (_, live, history, delivered, reconnects) => {
    vi.useFakeTimers();
    const [onEvent, onWrongOrder] = [vi.fn(), vi.fn()];
    // The first entry is cut-off JSON: an entry that can't be parsed must not spoil the rest of
    // the page.
    const list = [{ data: '{"id"' }, ...history.map((id) => ({ data: JSON.stringify({ id, ct: id }) }))];
    const order = new EventOrder({
      fetchPage: async () => ({ list }),
      onEvent,
      onWrongOrder,
      sendEvent() {},
      onRestoreChange() {},
      onStartOver() {},
    });
    for (const id of live) order.onData({ id, ct: id });
    await vi.advanceTimersByTimeAsync(5000);
    expect(onEvent.mock.calls.map(([{ id }]) => id)).toEqual(delivered);
    expect(onWrongOrder).toHaveBeenCalledTimes(reconnects);
  });

  // The number after the title caps a page, whatever limit was asked for; the last one is the
  // expected count of requests. At 700 a page, nine full pages bring 6300 events and the tenth the
  // remaining 200.
  it.each([
    ['one request', Number.POSITIVE_INFINITY, 1],
    ['a server that cuts its pages short', 700, 10],
  ])('restores the history with %s, then fetches events that were stored later', async (_, cap, requests) => {
    vi.useFakeTimers();
    const ids = Array.from({ length: 6503 }, (_, index) => index + 1);
    // Storage lags behind: the last three of the 6503 events can't be fetched yet.
    let stored = 6500;
    const [onEvent, onRequest] = [vi.fn(), vi.fn()];
    const order = new EventOrder({
      async fetchPage(offset, limit) {
        onRequest(offset, limit);
        const end = Math.min(stored, offset + Math.min(limit, cap));
        const list = ids.slice(offset, end).map((id) => ({ data: JSON.stringify({ id, ct: id }) }));
        // A page shorter than the limit doesn't have to be the last; has_more tells whether more
        // is stored.
        return { list, has_more: end < stored };
      },
      onEvent,
      onWrongOrder() {},
      sendEvent() {},
      onRestoreChange() {},
      onStartOver() {},
    });
    order.restore();
    // Arrives live while 6501 and 6502 are missing, so it has to wait, and only 6500 events are
    // delivered at first.
    order.onData({ id: 6503, ct: 6503 });
    await vi.advanceTimersByTimeAsync(200);
    expect(onEvent).toHaveBeenCalledTimes(6500);
    expect(onRequest).toHaveBeenCalledTimes(requests);
    // From here on the gap can be filled. The last request starts at offset 6500, behind the
    // entries already read, and asks for fewer than the first did.
    stored = 6503;
    await vi.advanceTimersByTimeAsync(2000);
    expect(onEvent.mock.calls.map(([{ id }]) => id)).toEqual(ids);
    expect([onRequest.mock.calls[0], onRequest.mock.lastCall]).toEqual([
      [0, 25_000],
      [6500, 10_000],
    ]);
  });
});

describe('after a new connection, EventOrder', () => {
  // An event with id 0 counts as one without a number, so only its ct tells it from others.
  const event = (id: number, ct = id) => ({ id, ct });

  // Each row gives the new history, the offsets requested and the number of restarts. Offset 2 is
  // the place of event 3, the last numbered one, which is fetched again as a check. In the first
  // row its id and ct match, so 4 and 5 follow. In the second its ct is 9 instead of 3, and in the
  // third nothing comes back, so both fetch again from 0.
  it.each([
    ['goes on after the last event', [event(1), event(2), event(3), event(0, 9), event(4), event(5)], [2], 0],
    ['starts over with another history', [event(1, 7), event(2, 8), event(3, 9)], [2, 0], 1],
    ['starts over if the history was lost', [], [2, 0], 1],
  ])('%s', async (_, history, offsets, restarts) => {
    vi.useFakeTimers();
    const [onEvent, onStartOver, onRequest] = [vi.fn(), vi.fn(), vi.fn()];
    const order = new EventOrder({
      async fetchPage(offset) {
        onRequest(offset);
        return { list: history.slice(offset).map((entry) => ({ data: JSON.stringify(entry) })) };
      },
      onEvent,
      onWrongOrder() {},
      sendEvent() {},
      onRestoreChange() {},
      onStartOver,
    });
    for (const live of [event(1), event(2), event(3), event(0, 9)]) order.onData(live);
    order.pause();
    // Forgets the live deliveries, so that only those after the restore are compared.
    onEvent.mockClear();
    order.restore();
    await vi.advanceTimersByTimeAsync(1000);
    expect(onRequest.mock.calls.flat()).toEqual(offsets);
    expect(onStartOver).toHaveBeenCalledTimes(restarts);
    const delivered = onEvent.mock.calls.map(([{ id }]) => id);
    expect(delivered).toEqual(restarts > 0 ? history.map(({ id }) => id) : [4, 5]);
  });

  // Without any number there is no place to go on from, so 7, 8 and 9 are all delivered, the first
  // two for a second time. With event 1 as a fixed point, the unnumbered event with ct 8 is
  // recognised and only 9 is new.
  it.each([
    ['delivers a class without numbers again', [event(0, 7), event(0, 8)], 1, [7, 8, 9]],
    ['knows an event without a number, also after a second try', [event(1, 7), event(0, 8)], 2, [9]],
  ])('%s', async (_, live, tries, delivered) => {
    vi.useFakeTimers();
    const onEvent = vi.fn();
    const order = new EventOrder({
      async fetchPage(offset) {
        await new Promise((resolve) => setTimeout(resolve, 100));
        return {
          list: [...live, event(0, 9)].slice(offset).map((entry) => ({ data: JSON.stringify(entry) })),
        };
      },
      onEvent,
      onWrongOrder() {},
      sendEvent() {},
      onRestoreChange() {},
      onStartOver() {},
    });
    for (const each of live) order.onData(each);
    onEvent.mockClear();
    // A page takes 100 ms but a try gets only 50, so a second try begins while the first fetch is
    // still under way. The late page must not cause a double delivery.
    for (let number = 1; number <= tries; number++) {
      order.pause();
      order.restore();
      await vi.advanceTimersByTimeAsync(50);
    }
    await vi.advanceTimersByTimeAsync(1000);
    expect(onEvent.mock.calls.map(([{ ct }]) => ct)).toEqual(delivered);
  });
});

it('a named connection times out at every eighth error, then attaches its plugins', async () => {
  vi.useFakeTimers();
  const { uid } = fixtures.liveClass;
  const classroom = classroomOf(startSampleClass().world, uid);
  stubWebRtc();
  // Runs even if an expectation fails, so that the named connection doesn't live on into other
  // tests.
  onTestFinished(JanusConnectionFactory.destroyAll);
  const token = `gateway.${uid}.${fixtures.learners.subscribed.uid}`;
  const onTimeout = vi.fn();
  const listener = new StreamingListenerPlugin({
    id: 'audience',
    token,
    opaqueId: '',
    room: 1,
    useDataChannel: true,
  });
  const options = { server: getWsServer('127.0.0.1'), token, iceServers: [], onTimeout };
  // Without options, a name that has no connection yet gives undefined instead of creating one.
  expect(JanusConnectionFactory.getOrCreate('OPENHOUSE_AUDIENCE')).toBeUndefined();
  const connection = JanusConnectionFactory.getOrCreate('OPENHOUSE_AUDIENCE', options);
  connection.addPlugin(listener);
  // Set before there is a handle to send it to; the last expectation checks that the choice still
  // reaches the gateway.
  listener.configurePlugin(false, true);
  // The cut lasts long enough for at least sixteen errors, hence two timeouts, and leaves time to
  // connect within the 20 seconds below.
  classroom.cut(17_500);
  connection.connect();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(onTimeout).toHaveBeenCalledTimes(2);
  expect([listener.state, listener.dataChannelState]).toEqual(['CONNECTED', 'CONNECTED']);
  expect([...audienceOf(classroom).listeners]).toMatchObject([{ sending: { audio: false, video: true } }]);
});

// Each row gives the ICE states before the failure, a candidate and the number of servers offered
// afterwards. Two means that the backup was added to the first relay. An earlier connection or a
// candidate of type relay shows that a relay worked, so the count stays at one.
it.each([
  ['nothing ever connected', [], '', 2],
  ['it had been connected', ['connected'], '', 1],
  ['a relay answered', [], 'candidate:1 1 udp 1 10.0.0.5 443 typ relay', 1],
])('uses the backup relays only if none ever worked: %s', (_, states, candidate, count) => {
  const relays = new Relays('host', [{ urls: 'turn:one' }], [{ urls: 'turn:two' }]);
  relays.onIceCandidate({ candidate });
  for (const state of [...states, 'failed']) relays.onIceState(state);
  expect(relays.getIceServers()).toHaveLength(count);
});

// The choice depends on the length of the list too: the same uid picks 2 out of four hosts but 0
// out of three, and an empty list gives undefined.
it('picks a client host by the hash of the uid', () => {
  expect([pickByUid([0, 1, 2, 3], 'abc'), pickByUid([0, 1, 2], 'abc'), pickByUid([], 'abc')]).toEqual([
    2,
    0,
    undefined,
  ]);
});

it('adds the bitrate to the SDP’s audio section only, and the feedback line once', () => {
  const lines = (...all: string[]) => `${all.join('\r\n')}\r\n`;
  const [audio, connection, opus, video] = [
    'm=audio 9',
    'c=IN IP4 0.0.0.0',
    'a=rtpmap:111 opus/48000/2',
    'm=video 9',
  ];
  const answer = withAudioBitrate({ type: 'answer', sdp: lines(audio, connection, opus, video) }, 64);
  // The second withOpusNack must add nothing. The b= line follows the c= line, as SDP's fixed
  // order demands, and the feedback line repeats payload type 111 from the rtpmap line.
  expect(withOpusNack(withOpusNack(answer)).sdp).toBe(
    lines(audio, connection, 'b=AS:64', opus, 'a=rtcp-fb:111 nack', video),
  );
});

it("reports each minute's statistics, not the totals", async () => {
  vi.useFakeTimers();
  const sendData = vi.spyOn(EventSender, 'sendData');
  // Half a second in the past, so that the report after 120 seconds shows 120.5.
  const start = Date.now() - 500;
  let reads = 0;
  const collector = new WebRtcStatsCollector(
    7,
    60,
    () => start,
    async () => {
      // The totals grow with each read: n reads give 90n audio packets received and 10n lost,
      // which is 10 percent over any interval.
      reads += 1;
      return [
        { type: 'candidate-pair', nominated: true, state: 'succeeded', remoteCandidateId: 'r' },
        { id: 'r', address: '10.0.0.5', port: 443 },
        { type: 'inbound-rtp', kind: 'audio', packetsReceived: reads * 90, packetsLost: reads * 10 },
        { type: 'inbound-rtp', kind: 'video', packetsReceived: reads, nackCount: reads },
      ];
    },
  );
  collector.begin();
  await vi.advanceTimersByTimeAsync(120_000);
  collector.end();
  // nackCount rises by one with each read, so 8 and 9 are the growth within each minute; a running
  // total would be at least 17 in the second report.
  expect(sendData.mock.calls.map(([, , measures]) => measures)).toMatchObject([
    { video_nack_count: 8 },
    { video_nack_count: 9, audio_percent_packets_lost: 10, remote_ip: '10.0.0.5', time_since_start: 120.5 },
  ]);
});

it('delivers events without a number once, whatever the time of the history’s last one', async () => {
  vi.useFakeTimers();
  const event = (name: string, ct: number) => ({ plugin: name, ct });
  const history = [event('a', 1000), event('b', 9e15)];
  const delivered: unknown[] = [];
  const order = new EventOrder({
    fetchPage: async () => ({ list: history.map((entry) => ({ data: JSON.stringify(entry) })) }),
    sendEvent() {},
    onEvent: ({ plugin }) => delivered.push(plugin),
    onRestoreChange() {},
    onWrongOrder() {},
    onStartOver() {},
  });
  order.restore();
  // The live b repeats the history's last entry and must be dropped. The ct of c, 2000, lies far
  // before b's 9e15, yet c is new: comparing times alone would lose it.
  for (const live of [event('b', 9e15), event('c', 2000)]) order.onData(live);
  await vi.runAllTimersAsync();
  expect(delivered).toEqual(['a', 'b', 'c']);
});
