/** Endpoints with which the sample host reports changes to the sample service. The app never calls these. */
export const HOST_PATHS = {
  payment: 'host/payments/',
  email: 'host/email/',
  watched: 'host/watched/',
} as const;
