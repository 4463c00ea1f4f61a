/** The HTTP status of a guest network that asks for a sign-in first. */
export const SIGN_IN_REQUIRED = 511;

/** A guest network answers everything with status 200 and its own page, which must not become the file at this path. */
export const checkIsSignInPage = (contentType: string | null | undefined, path: string): boolean =>
  (contentType?.startsWith("text/html") ?? false) && !/\.html?$/i.test(path);
