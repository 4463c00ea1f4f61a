/**
 * Builds groups of errors, each with codes to compare and message functions that `ErrorCode` looks
 * up by code.
 */
export type ErrorVars = Readonly<Record<string, unknown>>;
/** Values for the text of an error. */
type Values = Readonly<Record<string, string>>;

interface ErrorDefinition<Name extends string = string> {
  readonly name: Name;
  readonly message: (vars: Values) => string;
}

/**
 * A fixed text becomes a function too, so callers can treat both sorts of message alike.
 */
export const defineError = <const Name extends string>(
  name: Name,
  message: string | ((vars: Values) => string),
): ErrorDefinition<Name> => ({ name, message: typeof message === "string" ? () => message : message });

/** Equal names in two groups are different codes. */
export const defineErrorGroup = <const Name extends string>(
  group: string,
  definitions: readonly ErrorDefinition<Name>[],
) => {
  // Both maps below take their codes from here and so stay in step: "BT" and "POWER_OFF" give
  // "BT_POWER_OFF".
  const codeOf = (name: string) => `${group}_${name}`;
  return {
    CODES: Object.fromEntries(definitions.map(({ name }) => [name, codeOf(name)])) as Readonly<
      Record<Name, string>
    >,
    MESSAGES: Object.fromEntries(definitions.map(({ name, message }) => [codeOf(name), message])),
  };
};
