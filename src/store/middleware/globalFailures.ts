import { NOT_FOUND, SERVER_ERROR } from '../slices/error';

export const UNAUTHORIZED_TEXT = 'Unauthorized access';

const notFound = {
  type: NOT_FOUND,
  next: '/404',
  message: "Looks like you're looking for something that doesn't exist.",
};

const serverError = {
  type: SERVER_ERROR,
  next: '/error',
  message: 'Something went wrong. Please try again later.',
};

/** The global error for this status; undefined if the feature handles it. */
export function globalFailure(status: unknown) {
  switch (status) {
    case 403:
    case 404:
      return notFound;
    case 500:
    case 502:
    case 503:
    case 504:
      return serverError;
    default:
      return undefined;
  }
}
