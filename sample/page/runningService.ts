/*
 * Creates one service as the module loads, which its importers then share.
 */
import { createService } from '../service';

export const service = createService();
