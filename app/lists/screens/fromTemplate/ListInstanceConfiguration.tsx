/*
 * Changes the title, times and assigned person of an existing list. The id from the route selects
 * the list, whose present values become the plan of the shared configuration form; the form hands
 * back a configured list, which is committed as an update. A successful save shows a message and
 * then goes back, provided the person is still on this screen. The right to end the list is looked
 * up by its template, and is therefore known only once the list has been read.
 */
import { graphql } from "react-relay";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { type Commit, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { useHistory, useIsStillHere, useParams } from "../../../router";
import type { ConfiguredList } from "../../components/configuration/ConfigurationForm";
import { ConfigurationState } from "../../components/configuration/ConfigurationState";
import { ListConfiguration } from "../../components/configuration/ListConfiguration";
import { useEnsureCanEndList } from "../../components/listRights";
import { OwnPage } from "../../components/OwnPage";
import { useContentLanguages } from "../../components/useContentLanguages";
import type { ListInstanceConfigurationMutation } from "./__generated__/ListInstanceConfigurationMutation.graphql";
import type { ListInstanceConfigurationQuery } from "./__generated__/ListInstanceConfigurationQuery.graphql";

const query = graphql`
  query ListInstanceConfigurationQuery($id: ID, $languageCodes: [String!], $mode: ModeInput!) {
    listInstance(id: $id) {
      id
      instanceTitle
      displayTimestamp
      deadlineTimestamp
      expireTimestamp
      assignedPerson {
        id
      }
      listTemplate {
        id
        ...ListConfiguration_listTemplate
      }
    }
    people(mode: $mode) {
      id
      ...AssignedToRow_people
    }
  }
`;

/**
 * The answer carries the changed fields together with the id, so Relay updates the stored record
 * and other screens that read this list show the new values.
 */
const mutation = graphql`
  mutation ListInstanceConfigurationMutation($input: UpdateListInstanceInput!) {
    updateListInstance(input: $input) {
      listInstance {
        id
        name
        instanceTitle
        deadlineTimestamp
        expireTimestamp
        assignedPerson {
          id
          firstName
          lastName
        }
      }
    }
  }
`;

/** The form for a list that exists already. Its display time stays as it is. */
export const ListInstanceConfiguration = () => (
  <OwnPage title={t("Edit list")}>
    <ListForm />
  </OwnPage>
);

const ListForm = () => {
  const history = useHistory();
  const isStillHere = useIsStillHere();
  // A route without an id gives an empty string, so the query and the mutation get a string in
  // either case.
  const { id = "" } = useParams<"id">();
  const answer = useLiveQuery<ListInstanceConfigurationQuery>(query, {
    id,
    languageCodes: useContentLanguages(),
  });
  // The form is drawn from this value rather than from the running query, while the query itself
  // still goes to `ConfigurationState`.
  const data = useLatestAnswer(answer);
  // Hooks must run on every render, so this is called with an empty id until the list has been
  // read.
  const ensureCanEndList = useEnsureCanEndList(data?.listInstance?.listTemplate?.id ?? "");
  // A rejected commit leaves this function at the await, so neither the message nor the step back
  // happens and the form stays open. The display time is not among the variables.
  const update = async (commit: Commit, list: ConfiguredList) => {
    await commit<ListInstanceConfigurationMutation>({
      mutation,
      variables: {
        id,
        instanceTitle: list.title,
        deadlineTimestamp: list.deadlineTimestamp,
        expireTimestamp: list.expireTimestamp,
        assignedPersonId: list.assignedPersonId,
      },
    });
    SnackbarManager.show(t("List changed"));
    // The person may have moved on while the save was running. Going back then would take them
    // away from a screen that they chose themselves.
    if (isStillHere()) history.goBack();
  };
  // A deadline or expiry of 0 becomes null just as a missing one does, whereas a display time of 0
  // is kept, because only null and undefined are replaced there by the present time.
  return (
    <ConfigurationState
      title={t("Edit list")}
      query={answer}
      data={data?.listInstance}
      empty={t("This list is no longer there")}
    >
      {(list) => (
        <ListConfiguration
          isDisplayed
          plan={{
            displayTimestamp: list.displayTimestamp ?? nowInSeconds(),
            deadline: list.deadlineTimestamp || null,
            expire: list.expireTimestamp || null,
            assignedPersonId: list.assignedPerson?.id ?? null,
          }}
          listTemplate={list.listTemplate}
          listTitle={list.instanceTitle}
          people={data?.people ?? []}
          onBack={() => history.goBack()}
          save={update}
          ensure={ensureCanEndList}
          failure={{
            event: "LIST_NOT_CHANGED",
            text: t("The list was not changed."),
            log: logLists,
          }}
        />
      )}
    </ConfigurationState>
  );
};
