/** Fields that a form of a person can have. */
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

/** Values of a person's form: ids for roles and carrier, a code for the language. */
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
  /** Message about an invalid value. */
  readonly error?: string | null;
  readonly isVisible?: boolean;
}

interface Choices<Choice> {
  /** Options to choose from. */
  readonly data: readonly Choice[];
}

export type InputConfig =
  | Config<Exclude<Input[keyof Input], Input["Roles"] | Input["MobileCarrier"]>, string>
  | (Config<Input["Roles"], readonly string[]> & Choices<Role>)
  | (Config<Input["MobileCarrier"], string> & Choices<MobileCarrier>);
