import { STORAGE_KEY } from "../../../core/storageKeys";

export const MASK = "•".repeat(8);

/** Each code that waits there lets a device into a location. */
const SECRET_ENTRIES: readonly string[] = [STORAGE_KEY.PENDING_AUTH_CODES];
const SECRET_FIELDS = /(?:token|password|secret|pin|key|authcode)s?$/i;
/** What servers sign, wherever it stands. */
const SIGNED_TOKENS = /\beyJ[\w-]+\.[\w-]+\.[\w-]*/g;

const hideIn = (text: string): string => {
  try {
    const value: unknown = JSON.parse(text, (name, field: unknown) => {
      if (field !== null && SECRET_FIELDS.test(name)) return MASK;
      // A record may hold another one as text.
      return typeof field === "string" ? hideIn(field) : field;
    });
    return typeof value === "object" ? JSON.stringify(value) : text.replace(SIGNED_TOKENS, MASK);
  } catch {
    return text.replace(SIGNED_TOKENS, MASK);
  }
};

/** A stored text without what opens something. One that holds no secret stays as it is. */
export const hideSecrets = (key: string, text: string): string => {
  const shown = SECRET_ENTRIES.includes(key) ? MASK : hideIn(text);
  return shown.includes(MASK) ? shown : text;
};
