import type { RequestParameters } from "relay-runtime";

export const UNAUTHORIZED = "UNAUTHORIZED";

interface Answer {
  readonly data?: unknown;
  readonly errors?: readonly { readonly message: string }[];
}

/** What a person may not see fails with this bare text, from the device and from the server: screens compare with it. */
export const throwIfRefused = ({ operationKind }: RequestParameters, { errors }: Answer): void => {
  if (operationKind === "query" && errors?.[0]?.message === UNAUTHORIZED) throw UNAUTHORIZED;
};
