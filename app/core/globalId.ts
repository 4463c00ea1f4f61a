/**
 * Global ids name a record in GraphQL operations, on the device and on the server alike: the Base64 text of
 * "Location:<database id>".
 */
export const toGlobalId = (typeName: string, id: string): string => btoa(`${typeName}:${id}`);

export const fromGlobalId = (globalId: string): { readonly type: string; readonly id: string } => {
  const text = atob(globalId);
  const colon = text.indexOf(":");
  return { type: text.slice(0, colon), id: text.slice(colon + 1) };
};

/** The database id inside; null for an empty value. */
export const getId = (globalId: string | null | undefined): string | null =>
  globalId ? fromGlobalId(globalId).id : null;
