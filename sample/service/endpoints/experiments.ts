import { experimentActivationPath } from '@kovani/app/services/endpoints/user';
import { type Endpoint, post } from './endpoint';

/** Everybody is in the control group, unless `world.experiments` has another variation. */
export const experimentEndpoints: readonly Endpoint[] = [
  post(experimentActivationPath({}), { experiment_name: 'text' }, ({ body, world }) => ({
    experiment_name: body.experiment_name,
    variation: world.experiments.get(body.experiment_name) ?? 'Control',
  })),
];
