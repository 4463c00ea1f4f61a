/*
 * Shows a person's fields as editable and as read-only, along with a profile photo and a contact
 * drawer. One `person` and one `errors` object feed both field lists and the photo, so typing in
 * the first list shows up in the others. The drawer is opened through the portal and gets the
 * constant sample, not the edited person.
 */
import { useState } from "react";
import { Button, usePromisePortal } from "../../components";
import { ContactDrawer } from "../../people/ContactDrawer";
import { EditableProfilePhoto } from "../../people/fields/EditableProfilePhoto";
import {
  type InputConfig,
  PersonInfo,
  PersonInputType,
  type PersonValue,
} from "../../people/fields/PersonInfo";
import { type PersonErrors, validateInputValue } from "../../people/validation";
import { Section } from "../Section";

/**
 * The name doubles as the id, so the "Cook" in the sample's `roleIds` finds its role. Carriers
 * work the same way, but keep their text in `displayName`.
 */
const ROLES = ["Cook", "Manager", "Server"].map((name) => ({ id: name, name }));
const CARRIERS = ["Southern Mobile", "Bluebird", "Northline"].map((name) => ({
  id: name,
  displayName: name,
}));
const ANA: PersonValue = {
  firstName: "Ana",
  lastName: "Ruiz",
  phoneNumber: "5550100199",
  email: "ana.ruiz@example",
  pin: "1234",
  preferredLanguage: "es",
  roleIds: ["Cook"],
  mobileCarrierId: "Northline",
};
/**
 * Flags spread into both the email and the phone number of the drawer's person, which expects
 * lists of contacts instead of the single strings used by the fields.
 */
const CONTACTS = { isActive: true, isPrimary: true };

export const PeopleExample = () => {
  const { showPortal } = usePromisePortal();
  const [person, setPerson] = useState(ANA);
  // Starts with a message written by hand, so the email field shows an error before anything is
  // typed. Validation runs only when a field changes, not on the first render.
  const [errors, setErrors] = useState<PersonErrors>({ email: "Invalid email address" });
  // Returns the handler for one field: `change("pin")` writes `pin` and validates that field
  // alone, passing in the current errors to get the next ones. Both updates build on the objects
  // of the current render, so the handlers expect one change per render.
  const change = (field: keyof PersonValue) => (value: string | readonly string[]) => {
    setPerson({ ...person, [field]: value });
    setErrors(validateInputValue(field, value, errors));
  };
  // Rebuilt on each render so that the handlers see the current person. The role field writes to
  // `roleIds` but reads its error from `roles`; carrier and language are given no error.
  const inputs: readonly InputConfig[] = [
    { input: PersonInputType.FirstName, onChange: change("firstName"), error: errors.firstName },
    { input: PersonInputType.LastName, onChange: change("lastName"), error: errors.lastName },
    { input: PersonInputType.Phone, onChange: change("phoneNumber"), error: errors.phoneNumber },
    { input: PersonInputType.MobileCarrier, onChange: change("mobileCarrierId"), data: CARRIERS },
    { input: PersonInputType.Email, onChange: change("email"), error: errors.email },
    { input: PersonInputType.PreferredLanguage, onChange: change("preferredLanguage") },
    { input: PersonInputType.Roles, onChange: change("roleIds"), data: ROLES, error: errors.roles },
    { input: PersonInputType.Pin, onChange: change("pin"), error: errors.pin },
  ];
  return (
    <>
      <EditableProfilePhoto firstName={person.firstName} lastName={person.lastName} showCamera={() => {}} />
      <Section title="Fields">
        <PersonInfo person={person} inputConfig={inputs} />
      </Section>
      <Section title="Fields of others">
        <PersonInfo person={person} inputConfig={inputs.map((input) => ({ ...input, readonly: true }))} />
      </Section>
      <Section title="Contact">
        <Button
          onPress={() =>
            showPortal(ContactDrawer, {
              person: {
                ...ANA,
                emails: [{ ...CONTACTS, email: "ana.ruiz@example.com" }],
                phoneNumbers: [{ ...CONTACTS, number: 5550100199 }],
              },
            })
          }
        >
          Ana
        </Button>
      </Section>
    </>
  );
};
