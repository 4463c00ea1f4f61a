import { fromGlobalId, toGlobalId } from "../../core/globalId";
import { isHex } from "../../core/uuid";

const TYPE_NAME = /^[A-Za-z]\w*$/;

interface DecodedId {
  readonly type: string;
  readonly id: string;
}

/** Null for a text that is no global id. Such a text matches no row; it never widens a condition. */
export function parseId(globalId: string | null | undefined): DecodedId | null {
  if (!globalId || isHex(globalId)) return null;
  const decoded = fromGlobalId(globalId);
  return TYPE_NAME.test(decoded.type) ? decoded : null;
}

export const parseGlobalId = (globalId: string | null | undefined): string | null =>
  parseId(globalId)?.id ?? null;

export const parseGlobalIds = (globalIds: readonly string[]): readonly (string | null)[] =>
  globalIds.map(parseGlobalId);

/** The database id, from a database id or a global one. */
export const parseEitherId = (id: string | null | undefined): string | null =>
  id && isHex(id) ? id : parseGlobalId(id);

/** The global id. Leaves one alone that is already global, as in payloads that the checklist engine shapes. */
export const globalIdOf = (typeName: string, id: string): string =>
  parseId(id)?.type === typeName ? id : toGlobalId(typeName, id);
