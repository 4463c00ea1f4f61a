/** Compares the code in the body of an answer, which can be a number or a text. */
export const hasStatus = ({ statusCode }: { readonly statusCode?: unknown }, status: number): boolean =>
  String(statusCode) === String(status);
