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
const text = JSON.stringify({ total_live_count: 5000, participants });
const frame = JSON.stringify({ type: 'DATA', text: JSON.stringify({ type: 'PARTICIPANTS', text }) });

const store = configureOpenHouseStore();
const pages = new MemberPages({ store, scope: new Scope(), socket: undefined });

function receivePoll() {
  const envelope = readEnvelope(frame);
  if (envelope?.type === 'DATA') pages.onMessage(envelope.message);
}

receivePoll();

compare('a poll of 5,000 open-house members, against only parsing its frame', {
  run: receivePoll,
  baseline: () => readEnvelope(frame),
});

compare('the sections of a full open house, against copying its members', {
  run: () => buildSections(store.getState(), 500),
  baseline: () => [...store.getState().openHouse.sessionMembers.values()].map((member) => ({ ...member })),
});
