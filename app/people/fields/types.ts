/** The controls of a person's record. */
export const PersonInputType = {
  Phone: "PHONE",
  Email: "EMAIL",
  PreferredLanguage: "PREFFERED_LANGUAGE",
  Roles: "ROLES",
  Pin: "PIN",
  MobileCarrier: "MOBILE_CARRIER",
  FirstName: "FIRST_NAME",
  LastName: "LAST_NAME",
} as const;

/** A person as a form holds them: contacts as texts, all else by its id or code. */
export interface PersonValue {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly phoneNumber?: string | null;
  readonly email?: string | null;
  readonly pin?: string | null;
  readonly preferredLanguage?: string | null;
  readonly roleIds?: readonly string[] | null;
  readonly mobileCarrierId?: string | null;
}

export interface Role {
  readonly id: string;
  readonly name?: string | null;
}

export interface MobileCarrier {
  readonly id: string;
  readonly displayName?: string | null;
}

type Input = typeof PersonInputType;

interface Config<Kind, Value> {
  readonly input: Kind;
  readonly onChange: (value: Value) => void;
  readonly readonly?: boolean;
  /** What is wrong with the value, in words. */
  readonly error?: string | null;
  readonly isVisible?: boolean;
}

interface Choices<Choice> {
  /** Those to choose from. */
  readonly data: readonly Choice[];
}

/** One control of the form. */
export type InputConfig =
  | Config<Exclude<Input[keyof Input], Input["Roles"] | Input["MobileCarrier"]>, string>
  | (Config<Input["Roles"], readonly string[]> & Choices<Role>)
  | (Config<Input["MobileCarrier"], string> & Choices<MobileCarrier>);
