import type { ClassProps } from '@kovani/class-player/session/classProps';
import { closeSheet } from '@kovani/class-player/session/sheets';
import { setSidebarActiveView, type ViewOption } from '@kovani/class-player/store/slices/sidebar';
import type { UnknownRecord } from '@kovani/platform/read';
import { act } from '@testing-library/react';
import { vi } from 'vitest';
import { fixtures } from './service';
import { classroomOf } from './service/classroom/Classroom';
import { streamDataChanges } from './service/classroom/gateway/mediaData';
import { roomOf } from './service/classroom/room/rooms';
import { stubWebRtc } from './stubWebRtc';
import { openClass, startSampleClass } from './testClass';

interface Options {
  readonly props?: ClassProps;
  /** Replaces fields of the stream data. */
  readonly fields?: UnknownRecord;
  readonly tab?: ViewOption;
}

/** Lets time pass in steps, so that requests and renders happen in between. */
export async function advanceTime(milliseconds: number): Promise<void> {
  for (let left = milliseconds; left > 0; left -= 500) {
    await act(() => vi.advanceTimersByTimeAsync(Math.min(500, left)));
  }
}

/** Opens the whole player on fake timers and waits for its splash. A live educator is paused at 5:00. */
export async function enterRoom({ props = {}, fields = {}, tab }: Options = {}) {
  // Real time must not count until the class is open: a file's first render can take seconds.
  vi.useFakeTimers();
  const service = startSampleClass();
  const webRtc = stubWebRtc();
  const classroom = classroomOf(service.world, props.objectUid ?? fixtures.liveClass.uid);
  if (!props.objectUid) {
    classroom.hold();
    classroom.setElapsed(300_000);
  }
  streamDataChanges(classroom).fields = fields;
  const opened = await openClass(props, service);
  await advanceTime(4000);
  vi.setTimerTickMode('interval', 20);
  if (tab) {
    act(() => {
      const { dispatch } = opened.getStore();
      dispatch(setSidebarActiveView(tab));
      // The handout's sheet opens with the class and would cover the tab.
      dispatch(closeSheet('HANDOUT'));
    });
  }
  const room = roomOf(classroom);
  return {
    ...opened,
    webRtc,
    classroom,
    room,
    /** The arguments of each such command that the room got. */
    sent: (name: string) => room.received.filter(({ command }) => command === name).map(({ args }) => args),
    async educator(control: string, details: UnknownRecord = {}) {
      room.controls[control]?.(details);
      await advanceTime(100);
    },
  };
}
