/*
 * Checks one field of a person's form at a time and keeps the messages of the others.
 * `validateInputValue` picks the check by the field's name, and the checks share `check`, which
 * adds or removes one message in a new object.
 */
import { DEFAULT_PIN_LENGTH } from "../core/constants";
import { t } from "../core/translator";

type Text = string | null | undefined;
type RoleIds = readonly string[] | null | undefined;

/** Messages about invalid fields. Valid fields have no entry. */
export type PersonErrors = Readonly<
  Partial<Record<"firstName" | "lastName" | "roles" | "phoneNumber" | "email" | "pin", string>>
>;
type ErrorKey = keyof PersonErrors;

const removeError = (key: ErrorKey, { [key]: _removed, ...errors }: PersonErrors): PersonErrors => errors;

const check = (isValid: boolean, key: ErrorKey, message: string, errors: PersonErrors): PersonErrors =>
  isValid ? removeError(key, errors) : { ...errors, [key]: message };

const validateRequiredField = (value: Text, key: ErrorKey, errors: PersonErrors): PersonErrors =>
  check(!!value?.trim(), key, t("Required"), errors);

const validateRoles = (roleIds: RoleIds, errors: PersonErrors): PersonErrors =>
  check(!!roleIds?.length, "roles", t("At least 1 must be selected"), errors);

/** Also true for an empty text. */
const isAllDigits = (text: string): boolean => /^\d*$/.test(text);

const validatePhoneNumber = (phone: Text, errors: PersonErrors): PersonErrors => {
  const digits = phone?.replaceAll(/[-()+.\s]/g, "") ?? "";
  // An empty text is valid but null is not. "+1 (555) 010-0199" leaves 11 digits and passes; "()-
  // " leaves none and fails.
  const isValid = phone === "" || (isAllDigits(digits) && digits.length >= 10 && digits.length <= 12);
  return check(isValid, "phoneNumber", t("Invalid phone number"), errors);
};

const EMAIL =
  /^(?:[^<>()[\]\\.,;:@"\s]+(?:\.[^<>()[\]\\.,;:@"\s]+)*|".+")@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-z\d-]+\.)+[a-z]{2,})$/i;

const validateEmail = (email: Text, errors: PersonErrors): PersonErrors =>
  check(!email || EMAIL.test(email), "email", t("Invalid email address"), errors);

/**
 * `\d` matches just 0 to 9 here, so other scripts' digits fail.
 */
const validatePin = (pin: Text, errors: PersonErrors, length: number): PersonErrors =>
  check(
    pin != null && isAllDigits(pin) && pin.length === length,
    "pin",
    t("Must be %{length} numbers", { length }),
    errors,
  );

/** Validates one changed field and returns the updated errors. Fields not listed here accept any value. */
export const validateInputValue = (
  field: string,
  value: Text | RoleIds,
  errors: PersonErrors,
  pinLength: number = DEFAULT_PIN_LENGTH,
): PersonErrors => {
  // A value of the wrong kind arrives as null: a list given for a name counts as missing.
  const [text, list] = typeof value === "string" ? [value, null] : [null, value];
  switch (field) {
    case "firstName":
    case "lastName":
      return validateRequiredField(text, field, errors);
    case "roleIds":
      return validateRoles(list, errors);
    case "phoneNumber":
      return validatePhoneNumber(text, errors);
    case "email":
      return validateEmail(text, errors);
    case "pin":
      return validatePin(text, errors, pinLength);
    default:
      return errors;
  }
};
