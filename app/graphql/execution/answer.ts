import type { GraphQLError } from "graphql";

export interface LocalError {
  message: string;
  path?: (string | number)[];
}

/** Which tables the answer to a query was read from. */
export interface Reading {
  readonly tables: readonly string[];
}

/** The answer to an operation, in the form of a server's. */
export type LocalResult =
  | { data: Record<string, unknown>; errors?: LocalError[]; extensions?: Reading }
  | { data?: null; errors: LocalError[] };

/** What may follow the place: of all that was given, only a wrong name of an enumeration. */
const REASON = String.raw`Expected [^,.]*|\w+ cannot represent [^:]*|Value "\w*" does not exist in "\w+" enum`;
const INVALID_VARIABLE = new RegExp(
  String.raw`^(Variable "\$\w+" \w+ invalid value(?: at [\w.[\]]+)?(?:: (?:${REASON}))?)[^]*$`,
);

/** The message about a variable that doesn't fit the schema ends with all that was given for it, which may hold a PIN. */
export const withoutInput = (message: string): string => message.replace(INVALID_VARIABLE, "$1");

export const failed = (errors: readonly GraphQLError[]): LocalResult => ({
  errors: errors.map(({ message }) => ({ message: withoutInput(message) })),
});
