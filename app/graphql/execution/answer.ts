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

export const failed = (errors: readonly GraphQLError[]): LocalResult => ({
  errors: errors.map(({ message }) => ({ message })),
});
