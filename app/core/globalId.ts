import { base64 } from "../platform/base64";

/**
 * Global ids name a record in GraphQL operations, on the device and on the server alike: the Base64 text of
 * "Location:<database id>".
 */
export const toGlobalId = (typeName: string, id: string): string => btoa(`${typeName}:${id}`);

/** Both parts are empty when the text is no global id: such a text finds nothing. */
export const fromGlobalId = (globalId: string): { readonly type: string; readonly id: string } => {
  const text = base64.decode(globalId);
  const colon = text.indexOf(":");
  return colon < 0 ? { type: "", id: "" } : { type: text.slice(0, colon), id: text.slice(colon + 1) };
};

/** The database id inside; null for an empty value. */
export const getId = (globalId: string | null | undefined): string | null =>
  globalId ? fromGlobalId(globalId).id : null;
