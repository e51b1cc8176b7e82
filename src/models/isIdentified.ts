interface Identified {
  readonly uid?: unknown;
  /** People are opened by it. */
  readonly username?: unknown;
}

/**
 * Without an id, a record couldn't be opened or told from others, so lists leave it out. Rows of a kind that has no
 * `uid`, such as days, pass.
 */
export const isIdentified = ({ uid, username }: Identified): boolean => uid !== '' || Boolean(username);
