import type { GraphQLSingularResponse, RequestParameters } from "relay-runtime";
import { withoutInput } from "../execution/answer";

export const UNAUTHORIZED = "UNAUTHORIZED";

interface Answer {
  readonly data?: object | null;
  readonly errors?: readonly { readonly message: string }[];
}

/**
 * What Relay's record store takes from an answer, of the device or of the server. Failed fields come as null, like
 * empty ones. When a query has nothing but those, it has failed as a whole, and what screens show of it stays.
 *
 * What a person may not see fails with a bare text, which screens compare with.
 */
export const readAnswer = ({ operationKind }: RequestParameters, answer: Answer): GraphQLSingularResponse => {
  const { data } = answer;
  const errors = answer.errors?.map((error) => ({ ...error, message: withoutInput(error.message) }));
  const isQuery = operationKind === "query";
  if (isQuery && errors?.[0]?.message === UNAUTHORIZED) throw UNAUTHORIZED;
  const hasFailed = isQuery && errors?.length && Object.values(data ?? {}).every((field) => field === null);
  if (hasFailed) return { errors } as GraphQLSingularResponse;
  return (errors ? { ...answer, errors } : answer) as GraphQLSingularResponse;
};
