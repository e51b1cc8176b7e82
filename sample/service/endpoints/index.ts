import { readText } from '../../../src/utils/read';
import { courseListEndpoints } from './courseLists';
import { courseEndpoints } from './courses';
import { type EndpointTables, get, post } from './endpoint';
import { feedbackEndpoints } from './feedbackForms';
import { goalEndpoints } from './goals';
import { learnerEndpoints } from './learner';
import { paymentEndpoints } from './payments';
import { reportEndpoints } from './reports';
import { liveQuizEndpoints, testEndpoints } from './tests';

/** Every endpoint of each server; the first that fits answers. */
export const endpointTables: EndpointTables = {
  apiServer: [
    ...learnerEndpoints,
    ...goalEndpoints,
    ...courseListEndpoints,
    ...courseEndpoints,
    ...feedbackEndpoints,
    ...paymentEndpoints,
    ...testEndpoints,
    ...reportEndpoints,
  ],
  experimentServer: [
    post('activate', { experiment_name: 'text' }, ({ body, world }) => ({
      experiment_name: body.experiment_name,
      variation: world.experiments.get(readText(body.experiment_name)) ?? 'Control',
    })),
  ],
  liveQuizServer: liveQuizEndpoints,
  eventServer: [post('bulk/collect', null, () => ({ success: true }))],
  contentServer: [
    get('subscription-faqs/:kind/', () => ({
      faqs: [
        { question: 'What is the premium edition?', answer: 'Small groups, a mentor and doubt solving.' },
      ],
    })),
  ],
};
