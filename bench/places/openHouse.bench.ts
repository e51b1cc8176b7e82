/*
 * Times how an open house takes in a poll of its members, and how its sections are built from the
 * store. receive decodes a frame and hands its message to the pages, which share that store. The
 * full frame of 5,000 has to go in before either comparison.
 */
import { buildSections } from '@kovani/class-player/open-house/sections';
import { MemberPages } from '@kovani/class-player/open-house/session/MemberPages';
import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { readEnvelope } from '@kovani/class-player/socket/frames';
import { Scope } from '@kovani/class-player/utils/Scope';
import { compare } from '../compare';

const participants = Array.from({ length: 5000 }, (_, index) => ({
  uid: `MAT${index}`,
  name: `Learner ${index}`,
  image: `avatars/MAT${index}.svg`,
  joined_at: index,
}));

const store = configureOpenHouseStore();
const pages = new MemberPages({ store, scope: new Scope(), socket: undefined });

/**
 * Nests three levels: the member list is a string in a message, which is itself a string in the
 * envelope.
 */
function frameOf(members: typeof participants): string {
  const text = JSON.stringify({ total_live_count: members.length, participants: members });
  return JSON.stringify({ type: 'DATA', text: JSON.stringify({ type: 'PARTICIPANTS', text }) });
}

function receive(frame: string) {
  const envelope = readEnvelope(frame);
  if (envelope?.type === 'DATA') pages.onMessage(envelope.message);
}

receive(frameOf(participants));
/**
 * These 1,000 members were all in the first frame with the same values, so the poll brings nobody
 * new.
 */
const poll = frameOf(participants.slice(0, 1000));

compare('the largest poll of open-house members, against only parsing its frame', {
  run: () => receive(poll),
  baseline: () => readEnvelope(poll),
});

compare('the sections of an open house of 5,000, against copying its members', {
  run: () => buildSections(store.getState()),
  baseline: () => [...store.getState().openHouse.sessionMembers.values()].map((member) => ({ ...member })),
});
