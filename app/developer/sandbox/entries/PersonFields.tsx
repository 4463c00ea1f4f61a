/*
 * Shows the parts for viewing and editing a person: a form and a contact drawer. The form keeps
 * the person and the errors in two pieces of state; each edit of an input goes through one
 * function that stores the value and validates it, and the new state flows back into the inputs.
 * The drawer gets a fixed person of another shape, with lists of emails and phone numbers.
 */
import { useState } from "react";
import { Button, usePromisePortal } from "../../../components";
import { ContactDrawer } from "../../../people/ContactDrawer";
import { EditableProfilePhoto } from "../../../people/fields/EditableProfilePhoto";
import {
  type InputConfig,
  PersonInfo,
  PersonInputType,
  type PersonValue,
} from "../../../people/fields/PersonInfo";
import { type PersonErrors, validateInputValue } from "../../../people/validation";
import { useBoolean } from "../declarations";
import { ANA } from "../samples/people";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * The name doubles as the id, which is why the sample person can refer to a role simply as Cook.
 */
const ROLES = ["Cook", "Manager", "Server"].map((name) => ({ id: name, name }));
const CARRIERS = ["Southern Mobile", "Bluebird", "Northline"].map((name) => ({
  id: name,
  displayName: name,
}));
/**
 * The role and carrier ids must exist in the two lists above, or the form would have no entry to
 * show for them.
 */
const PERSON: PersonValue = {
  ...ANA,
  phoneNumber: "5550100199",
  email: "ana.ruiz@example",
  pin: "1234",
  preferredLanguage: "es",
  roleIds: ["Cook"],
  mobileCarrierId: "Northline",
};

const Fields = () => {
  const readonly = useBoolean("Read-only", false);
  const [person, setPerson] = useState(PERSON);
  // The error is there from the first render, in keeping with the sample's email, whose domain has
  // no dot.
  const [errors, setErrors] = useState<PersonErrors>({ email: "Invalid email address" });
  // Builds the handler for one field. The one from change("pin") copies the person with the new
  // pin, then works out the next errors from the field, its new value and the current errors.
  const change = (field: keyof PersonValue) => (value: string | readonly string[]) => {
    setPerson({ ...person, [field]: value });
    setErrors(validateInputValue(field, value, errors));
  };
  // Only the carrier and the roles bring data, the entries to choose from. The readonly flag is
  // left out here, as it is added to all inputs at once when they are passed on.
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
    <SamplePage>
      <EditableProfilePhoto
        readonly={readonly}
        firstName={person.firstName}
        lastName={person.lastName}
        showCamera={() => {}}
      />
      <PersonInfo person={person} inputConfig={inputs.map((input) => ({ ...input, readonly }))} />
    </SamplePage>
  );
};

const CONTACT = { isActive: true, isPrimary: true };

const Contact = () => {
  const { showPortal } = usePromisePortal();
  // The phone number is a number in this shape, whereas the form holds it as a string.
  const person = {
    ...ANA,
    emails: [{ ...CONTACT, email: "ana.ruiz@example.com" }],
    phoneNumbers: [{ ...CONTACT, number: 5550100199 }],
  };
  return (
    <SamplePage>
      <Button onPress={() => showPortal(ContactDrawer, { person })}>Show contact</Button>
    </SamplePage>
  );
};

const personFields: SandboxEntry = { name: "Person Fields", components: { Fields, Contact } };

export default personFields;
