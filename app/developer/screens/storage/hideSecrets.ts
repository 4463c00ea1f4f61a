import { STORAGE_KEY } from "../../../core/storageKeys";

export const MASK = "•".repeat(8);

/** Codes that wait in this entry let a device into a location. */
const SECRET_ENTRIES: readonly string[] = [STORAGE_KEY.PENDING_AUTH_CODES];
const SECRET_FIELDS = /(?:token|password|secret|pin|key|authcode)s?$/i;
/** Tokens that a server has signed, anywhere in a text. */
const SIGNED_TOKENS = /\beyJ[\w-]+\.[\w-]+\.[\w-]*/g;

const hideIn = (text: string): string => {
  try {
    const value: unknown = JSON.parse(text, (name, field: unknown) => {
      if (field !== null && SECRET_FIELDS.test(name)) return MASK;
      // A field may hold another record as JSON text.
      return typeof field === "string" ? hideIn(field) : field;
    });
    return typeof value === "object" ? JSON.stringify(value) : text.replace(SIGNED_TOKENS, MASK);
  } catch {
    return text.replace(SIGNED_TOKENS, MASK);
  }
};

/** Removes the secrets from a stored text. Without any, the text stays as it is. */
export const hideSecrets = (key: string, text: string): string => {
  const shown = SECRET_ENTRIES.includes(key) ? MASK : hideIn(text);
  return shown.includes(MASK) ? shown : text;
};
