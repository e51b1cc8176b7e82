import { EVENT_BUS_LIST_SAVE, eventBus } from '@kovani/app/services/eventBus';
import { compare } from '../compare';

let told = 0;
const listen = () => eventBus.subscribe(EVENT_BUS_LIST_SAVE, () => void told++);

// Screens come and go for a whole day; ten of them are still open.
for (let screen = 0; screen < 10_000; screen++) listen().remove();
const open = Array.from({ length: 10 }, () => () => void told++);
for (const _screen of open) listen();

compare('an event for 10 open screens after 10,000 closed ones, against calling the ten', {
  run: () => eventBus.publish(EVENT_BUS_LIST_SAVE, 'LIST'),
  baseline: () => {
    for (const tell of open) tell();
  },
});
