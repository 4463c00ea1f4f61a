import { GraphQLError } from "graphql";

/**
 * The longest text that a mutation takes, many times what people write or draw. A longer one came by mistake, and every
 * device would get it.
 */
const LONGEST_TEXT = 500_000;

export function refuseLongTexts(given: unknown, name = ""): void {
  if (typeof given === "string" && given.length > LONGEST_TEXT)
    throw new GraphQLError(`"${name}" is longer than ${LONGEST_TEXT} characters`);
  if (typeof given !== "object" || given === null) return;
  for (const [key, value] of Object.entries(given)) refuseLongTexts(value, name ? `${name}.${key}` : key);
}
