/*
 * Takes the chosen ids from the address, loads those people and shows fields for the ones who
 * can't be reached. Entries are collected per person id and sent together with the full list of
 * admins in one save. If contact details are still missing then, a question comes first, and only
 * a yes lets the save go on. The way back carries the ids along, so the selection isn't lost.
 */
import { useMemo, useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { Button } from "../../../components";
import { confirm } from "../../../components/confirm";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { validateInputValue } from "../../../people/validation";
import { useLocation } from "../../../router";
import { NoInternetState } from "../../components/NoInternetState";
import type { ContactVerificationContainer_online_Query } from "./__generated__/ContactVerificationContainer_online_Query.graphql";
import { AdminsFrame } from "./AdminsFrame";
import { ContactFields } from "./ContactFields";
import {
  type Contact,
  type Contacts,
  getAdminsRoute,
  getContactInputs,
  getPersonIdsFromURLPath,
  hasMissingContact,
  isReachable,
} from "./contacts";
import { useAssignAdmins } from "./useAssignAdmins";

/**
 * A detail that was not entered is checked as an empty text, so both checks run even if only one
 * field was filled in.
 */
const isValid = ({ email = "", phoneNumber = "" }: Contact): boolean =>
  !validateInputValue("email", email, {}).email &&
  !validateInputValue("phoneNumber", phoneNumber, {}).phoneNumber;

const askToGoOn = (): Promise<boolean> =>
  confirm({
    title: t("Alerts are critical."),
    text: t(
      "Without contact information, your team members will miss important sensor alerts that could prevent major problems.",
    ),
    confirmText: t("Set up later"),
    isHarmless: true,
  });

/** The step that asks for missing contact details of those who are to be told of alerts. */
export const ContactVerificationContainer = () => {
  const { search } = useLocation();
  // Read once, so the admins to be saved stay the same while this step is open, even if the
  // address changes.
  const [personIds] = useState(() => getPersonIdsFromURLPath(search));
  // Holds only people with an edit; somebody whose fields were not touched has no key here.
  const [contacts, setContacts] = useState<Contacts>({});
  const query = useLiveQuery<ContactVerificationContainer_online_Query>(
    graphql`
      query ContactVerificationContainer_online_Query($mode: ModeInput!, $filter: PeopleFilter) {
        people(mode: $mode, filter: $filter) {
          id
          firstName
          lastName
          emails {
            id
          }
          phoneNumbers {
            id
          }
        }
        mobileCarriers(mode: $mode) {
          id
          displayName
        }
      }
    `,
    useMemo(() => ({ filter: { personIds } }), [personIds]),
    { online: true, tables: ["Person", "Email", "Phone"] },
  );
  const { assign, isSaving } = useAssignAdmins(() => ({
    sensorAdmins: personIds,
    ...getContactInputs(contacts),
  }));
  // With no entries the validity check of the save button passes, so people can go on without
  // filling in anything. A single invalid entry disables it for everybody.
  const entries = Object.values(contacts);
  // The mark is lifted while saving.
  useUnsaved(entries.length > 0 && !isSaving);
  const people = query.data?.people;
  const save = async () => {
    // The question is asked only if something is missing. Declining it saves nothing and leaves
    // the entries as they are.
    if (!hasMissingContact(people ?? [], contacts) || (await askToGoOn())) await assign();
  };
  // Each change is merged into the latest state: after { email } a later { phoneNumber } keeps the
  // email, and other people's entries stay untouched. The list is filtered by the loaded data and
  // not by the entries, so a person's fields remain while they are being filled in.
  return (
    <AdminsFrame
      title={t("It's critical that Sensors Admin can be contacted.")}
      subTitle={t("Fill out the contact information below.")}
      parent={getAdminsRoute("SELECTION", personIds)}
      rightContent={
        <Button
          asLink
          loading={isSaving}
          disabled={isSaving || !people || !entries.every((contact) => contact && isValid(contact))}
          onPress={() => void save()}
        >
          {t("Save")}
        </Button>
      }
    >
      <QueryState
        query={query}
        data={people?.filter((person) => !isReachable(person))}
        empty={t("Everybody can be reached.")}
        offline={<NoInternetState onRetry={query.retry} />}
      >
        {(unreachable) => (
          <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
            {unreachable.map((person) => (
              <ContactFields
                key={person.id}
                person={person}
                mobileCarriers={query.data?.mobileCarriers ?? []}
                contact={contacts[person.id] ?? {}}
                onChange={(change) =>
                  setContacts((known) => ({ ...known, [person.id]: { ...known[person.id], ...change } }))
                }
              />
            ))}
          </ScrollView>
        )}
      </QueryState>
    </AdminsFrame>
  );
};

/**
 * On a screen 400 wide the form takes the full width; on one 1000 wide it stops at 544 and is
 * centred.
 */
const styles = StyleSheet.create({
  form: { width: "100%", maxWidth: 544, alignSelf: "center", padding: 16, paddingBottom: 160, gap: 32 },
});
