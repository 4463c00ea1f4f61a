import { useState } from "react";
import { useSelector } from "react-redux";
import { applyChoice } from "../core/records/applyChoice";
import { getComparator } from "../core/records/comparator";
import { isDeepEqual } from "../core/records/isDeepEqual";
import type { PersonValue } from "../people/fields/PersonInfo";
import { type PersonErrors, validateInputValue } from "../people/validation";
import { selectPinLength } from "../state/settings/companySettings";

type Value = PersonValue[keyof PersonValue];
type Entries = readonly (readonly [field: string, value: Value])[];

/** Sorts ids of roles, since the order in which they were ticked is no difference. */
const toComparable = (value: Value): Value =>
  typeof value === "object" ? value?.toSorted(getComparator((id) => id)) : value;
const isSame = (one: Value, other: Value): boolean => isDeepEqual(toComparable(one), toComparable(other));

const keep = (person: PersonValue, test: (field: keyof PersonValue) => boolean): PersonValue =>
  Object.fromEntries(
    (Object.entries(person) as Entries).filter(([field]) => test(field as keyof PersonValue)),
  );

export type PersonForm = ReturnType<typeof usePersonForm>;

/**
 * Keeps only what somebody has entered. Fields and roles that nobody touched follow changes from other devices.
 */
export const usePersonForm = (known: PersonValue) => {
  const pinLength = useSelector(selectPinLength);
  const [entered, setEntered] = useState<PersonValue>({});
  /** The person's roles when somebody ticked others. */
  const [formerRoleIds, setFormerRoleIds] = useState<readonly string[]>([]);
  const knownRoleIds = known.roleIds ?? [];
  const present = entered.roleIds
    ? { ...entered, roleIds: applyChoice(formerRoleIds, entered.roleIds, knownRoleIds) }
    : entered;
  const changes = keep(present, (field) => !isSame(present[field], known[field]));
  const errors = (Object.entries(changes) as Entries).reduce<PersonErrors>(
    (found, [field, value]) => validateInputValue(field, value, found, pinLength),
    {},
  );
  return {
    person: { ...known, ...present },
    changes,
    hasChange: Object.keys(changes).length > 0,
    errors,
    isValid: Object.keys(errors).length === 0,
    /** Returns the `onChange` of a field's control. */
    change:
      <Field extends keyof PersonValue>(field: Field) =>
      (value: PersonValue[Field]) => {
        // What somebody takes back is no entry, or it would undo what others change later.
        setEntered((current) =>
          keep({ ...current, [field]: value }, (name) => name !== field || !isSame(value, known[field])),
        );
        if (field === "roleIds") setFormerRoleIds(knownRoleIds);
      },
    /** Marks those fields as wrong that are still empty. */
    require: (...fields: readonly (keyof PersonValue)[]) =>
      setEntered((current) => ({
        ...Object.fromEntries(fields.map((field) => [field, field === "roleIds" ? [] : ""])),
        ...current,
      })),
    /** Drops entries that were saved. Text typed during the save stays. */
    forget: (saved: PersonValue) =>
      setEntered((current) =>
        keep(current, (field) => !(field in saved && isSame(current[field], entered[field]))),
      ),
  };
};
