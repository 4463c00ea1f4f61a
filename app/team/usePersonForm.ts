import { useState } from "react";
import { useSelector } from "react-redux";
import { getComparator } from "../core/records/comparator";
import { isDeepEqual } from "../core/records/isDeepEqual";
import type { PersonValue } from "../people/fields/PersonInfo";
import { type PersonErrors, validateInputValue } from "../people/validation";
import { selectPinLength } from "../state/settings/companySettings";

type Value = PersonValue[keyof PersonValue];
type Entries = readonly (readonly [field: string, value: Value])[];

/** Roles come in the order in which they were ticked. */
const toComparable = (value: Value): Value =>
  typeof value === "object" ? value?.toSorted(getComparator((id) => id)) : value;
const isSame = (one: Value, other: Value): boolean => isDeepEqual(toComparable(one), toComparable(other));

const keep = (person: PersonValue, test: (field: keyof PersonValue) => boolean): PersonValue =>
  Object.fromEntries(
    (Object.entries(person) as Entries).filter(([field]) => test(field as keyof PersonValue)),
  );

/**
 * What somebody enters about a person, apart from what is known of them. So a field that nobody has touched follows the
 * other devices, and is never sent back to them.
 */
export type PersonForm = ReturnType<typeof usePersonForm>;

export const usePersonForm = (known: PersonValue) => {
  const pinLength = useSelector(selectPinLength);
  const [entered, setEntered] = useState<PersonValue>({});
  const changes = keep(entered, (field) => !isSame(entered[field], known[field]));
  const errors = (Object.entries(changes) as Entries).reduce<PersonErrors>(
    (found, [field, value]) => validateInputValue(field, value, found, pinLength),
    {},
  );
  return {
    person: { ...known, ...entered },
    changes,
    hasChange: Object.keys(changes).length > 0,
    errors,
    isValid: Object.keys(errors).length === 0,
    /** Gives what a control calls with the new value. */
    change:
      <Field extends keyof PersonValue>(field: Field) =>
      (value: PersonValue[Field]) =>
        setEntered((current) => ({ ...current, [field]: value })),
    /** What was saved is known from now on. What was typed meanwhile stays. */
    forget: (saved: PersonValue) =>
      setEntered((current) =>
        keep(current, (field) => !(field in saved && isSame(current[field], saved[field]))),
      ),
  };
};
