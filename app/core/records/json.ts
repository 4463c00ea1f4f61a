export type JsonRecord = Readonly<Record<string, unknown>>;

/**
 * Gives null for a text that can't be read. The engine's error would quote a part of the text, and so bring a secret into
 * the log.
 */
export const parseJson = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
};

export const isRecord = (value: unknown): value is JsonRecord =>
  typeof value === "object" && value !== null && !Array.isArray(value);
