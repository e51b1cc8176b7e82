/** Where the sample host tells the sample service what happened on its side. The app never calls these. */
export const HOST_PATHS = {
  payment: 'host/payments/',
  email: 'host/email/',
  watched: 'host/watched/',
} as const;
