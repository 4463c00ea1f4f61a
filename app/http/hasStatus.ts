/** For the codes in the body of an answer, which may come as texts. */
export const hasStatus = ({ statusCode }: { readonly statusCode?: unknown }, status: number): boolean =>
  String(statusCode) === String(status);
