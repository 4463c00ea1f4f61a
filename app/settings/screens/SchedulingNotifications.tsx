/*
 * Lets the signed-in person choose between push, email and text message for news about shifts.
 * SchedulingNotifications decides between a login prompt and the switches. Ways loads the person's
 * three settings with a Relay query, and each switch saves its own setting through one shared
 * mutation. The answer carries the settings back, which updates the cached person that the query
 * reads.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { Page } from "../../components/Page";
import { SwitchRow } from "../../components/settingsRows";
import { t } from "../../core/translator";
import { QueryState, useLiveQuery, useSave } from "../../graphql/client";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { NOTIFICATIONS_PATH } from "../paths";
import type { SchedulingNotifications_Person_Query } from "./__generated__/SchedulingNotifications_Person_Query.graphql";
import type { SchedulingNotifications_updatePerson_Mutation } from "./__generated__/SchedulingNotifications_updatePerson_Mutation.graphql";

const personQuery = graphql`
  query SchedulingNotifications_Person_Query($mode: ModeInput!, $id: ID!) {
    person(mode: $mode, id: $id) {
      id
      schedulingEmail
      schedulingSMS
      schedulingPush
    }
  }
`;

/**
 * Returns the same fields that the query reads, along with the id by which Relay finds the cached
 * person. A field left out here would not be refreshed by the save.
 */
const updatePerson = graphql`
  mutation SchedulingNotifications_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        schedulingEmail
        schedulingSMS
        schedulingPush
      }
    }
  }
`;

/**
 * These names serve three purposes at once: name of the switch row, field of the person and
 * variable of the mutation. They have to match the schema exactly.
 */
type Way = "schedulingPush" | "schedulingEmail" | "schedulingSMS";

/** Sets how the signed-in person is notified about shifts. */
const SchedulingNotifications = () => {
  // Undefined while nobody is signed in. The key on Ways makes React mount it anew when another
  // person signs in, so no state of the previous person is carried over.
  const personId = useSelector(selectAuthedPersonId);
  return (
    <Page title={t("Scheduling Notifications")} parent={NOTIFICATIONS_PATH}>
      {personId === undefined ? (
        <LoginFirst icon="bell-outline" header={t("Log in to choose how you hear of your shifts.")} />
      ) : (
        <Ways key={personId} personId={personId} />
      )}
    </Page>
  );
};

const Ways = ({ personId }: { readonly personId: string }) => {
  const query = useLiveQuery<SchedulingNotifications_Person_Query>(personQuery, { id: personId });
  // The computed key sends only the setting that was changed. Switching email on, for example,
  // gives the person's id and schedulingEmail: true, and leaves push and text message out of the
  // request.
  const { save } = useSave(
    (commit, way: Way, value: boolean) =>
      commit<SchedulingNotifications_updatePerson_Mutation>({
        mutation: updatePerson,
        variables: { id: personId, [way]: value },
      }),
    { isTap: true, event: "SCHEDULING_NOTIFICATIONS_NOT_SAVED", text: t("Your choice could not be saved.") },
  );
  // Shared by all three rows, which is why it takes the way as its first argument.
  const change = (way: Way, value: boolean) => void save(way, value);
  // Goes to the email and text rows only; the push row has no such limit to explain.
  const details = t("Only supported for Schedule Published Events and Shift Reminders");
  // A setting that the server gives as null is shown as switched off.
  return (
    <QueryState query={query} data={query.data?.person}>
      {({ schedulingPush, schedulingEmail, schedulingSMS }) => (
        <>
          <SwitchRow
            name="schedulingPush"
            title={t("Push")}
            accessibilityLabel={t("Push switch")}
            value={schedulingPush ?? false}
            onSwitchChange={change}
          />
          <SwitchRow
            name="schedulingEmail"
            title={t("Email")}
            details={details}
            accessibilityLabel={t("Email switch")}
            value={schedulingEmail ?? false}
            onSwitchChange={change}
          />
          <SwitchRow
            name="schedulingSMS"
            title={t("Text")}
            details={details}
            accessibilityLabel={t("Text switch")}
            value={schedulingSMS ?? false}
            onSwitchChange={change}
          />
        </>
      )}
    </QueryState>
  );
};

export default SchedulingNotifications;
