import type { GraphQLError } from "graphql";

export interface LocalError {
  message: string;
  path?: (string | number)[];
}

/** Where the answer to a query comes from. */
export interface Reading {
  readonly tables: readonly string[];
}

/** What an operation leads to, as a server would report it. */
export type LocalResult =
  | { data: Record<string, unknown>; errors?: LocalError[]; extensions?: Reading }
  | { data?: null; errors: LocalError[] };

export const failed = (errors: readonly GraphQLError[]): LocalResult => ({
  errors: errors.map(({ message }) => ({ message })),
});
