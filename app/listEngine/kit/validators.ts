import { type FieldValue, Maskers } from "./maskers";

export const OPTIONS = { integer: "integer", number: "number", required: "required" } as const;
export const ERRORS = {
  invalidInteger: "invalid whole number",
  invalidNumber: "invalid number",
  isRequired: "is required",
} as const;

type Errors = readonly string[];
interface Checked {
  readonly errors: Errors;
  readonly value?: FieldValue;
}

/** Nothing entered is no wrong number. */
const numeric =
  (mask: (value: FieldValue) => string, message: string) =>
  ({ errors, value }: Checked): Errors => {
    if (value == null || value === "") return errors;
    const masked = mask(value);
    const isNumber = /\d/.test(masked) && !Number.isNaN(Number(masked)) && String(value) === masked;
    return isNumber ? errors : [...errors, message];
  };

const isMissing = (value: FieldValue): boolean => {
  if (typeof value === "string") return value.trim() === "";
  return value == null || value === false || (Array.isArray(value) && value.length === 0);
};

const integer = numeric(Maskers.integer, ERRORS.invalidInteger);
const number = numeric(Maskers.number, ERRORS.invalidNumber);
const required = ({ errors, value }: Checked): Errors =>
  isMissing(value) ? [...errors, ERRORS.isRequired] : errors;

const checks: Readonly<Record<string, (checked: Checked) => Errors>> = { integer, number, required };

/** The name of one of the checks, or a check of the form's own, which gets the whole record too. */
export type Rule<Fields = unknown> = string | ((checked: Checked & { readonly object?: Fields }) => Errors);

/** What is wrong with a value, in the order of the rules. A name that nobody knows checks nothing. */
const validate = <Fields>(rules: readonly Rule<Fields>[], value: FieldValue, object?: Fields): Errors =>
  rules.reduce<Errors>((errors, rule) => {
    if (typeof rule === "function") return rule({ errors, object, value });
    return Object.hasOwn(checks, rule) ? (checks[rule]?.({ errors, value }) ?? errors) : errors;
  }, []);

export const Validators = { integer, number, required, validate, ERRORS, OPTIONS };
