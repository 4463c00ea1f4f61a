/*
 * Makes a work order from the template whose id is in the path. A live query brings the template
 * and the people, ConfigurationState decides whether there is a template to show, and
 * ConfigurationForm collects title, times and assignee. On saving, the form gets a check that asks
 * the server for the template again, and the create function that sends the mutation and then
 * moves on to the new work order.
 */
import { useState } from "react";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { type Commit, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { executeGraphQL } from "../../../graphql/execution/executeGraphQL";
import { WORK_ORDER_INSTANCES, withId } from "../../../items/navigation/paths";
import { useListValidation } from "../../../items/saving/useListValidation";
import {
  ConfigurationForm,
  type ConfiguredList,
} from "../../../lists/components/configuration/ConfigurationForm";
import { ConfigurationState } from "../../../lists/components/configuration/ConfigurationState";
import { OwnPage } from "../../../lists/components/OwnPage";
import { useHistory, useIsStillHere, useParams } from "../../../router";
import type { CreateWorkOrderQuery } from "./__generated__/CreateWorkOrderQuery.graphql";
import type { CreateWorkOrderQuery_Mutation } from "./__generated__/CreateWorkOrderQuery_Mutation.graphql";

/**
 * The component that owns the fragment AssignedToRow_people reads its fields. Here the people are
 * only passed through to the form.
 */
const query = graphql`
  query CreateWorkOrderQuery($filter: WorkOrderTemplatesFilter, $mode: ModeInput) {
    workOrderTemplates(filter: $filter, mode: $mode) {
      id
      name
      rolesAssigned {
        id
        name
      }
    }
    people(mode: $mode) {
      id
      ...AssignedToRow_people
    }
  }
`;

const mutation = graphql`
  mutation CreateWorkOrderQuery_Mutation($input: CreateWorkOrderInstanceInput!) {
    createWorkOrderInstance(input: $input) {
      workOrderInstance {
        id
        name
        referenceId
        assignedPerson {
          id
          firstName
          lastName
        }
      }
    }
  }
`;

/** The form for a new work order from the template in the path. Its questions follow after it was made. */
export const CreateWorkOrder = () => (
  <OwnPage title={t("Create work order")} start={WORK_ORDER_INSTANCES}>
    <NewWorkOrderForm />
  </OwnPage>
);

/**
 * Holds the template in its own state beside the query result, so the form and the fallback name
 * in create both use the state and not the latest answer.
 */
const NewWorkOrderForm = () => {
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const { id = "" } = useParams<"id">();
  // The function is passed and not called, so React runs it for the first render only. The display
  // time thus stays the same however often the form is drawn.
  const [displayTimestamp] = useState(nowInSeconds);
  // Shared by the live query and the check before saving, so both ask for the same template and
  // only while it is active.
  const variables = { filter: { ids: [id], isActive: true } };
  const result = useLiveQuery<CreateWorkOrderQuery>(query, variables);
  const { errorOnCreatingListInstance } = useListValidation();
  // Runs the query again instead of looking at the data on screen, which may show a template that
  // has been withdrawn since. One template found gives true; an empty list or an answer without
  // data gives false.
  const ensureCanCreate = useEnsureRight(
    async () =>
      Boolean(
        (await executeGraphQL<CreateWorkOrderQuery>(query, variables)).data?.workOrderTemplates?.length,
      ),
    t("You can't make a work order from this template."),
  );

  // Keeps a template that is withdrawn meanwhile, so that what somebody has typed stays.
  const data = useLatestAnswer(result);
  // The filter holds a single id, so the first entry is the template in question, or undefined if
  // there is none.
  const offered = data?.workOrderTemplates?.[0];
  const [template, setTemplate] = useState(offered);
  // Setting state while rendering makes React draw again at once with the new value. The
  // comparison ends this after one round, and the check for offered keeps an empty answer from
  // replacing the template.
  if (offered && offered !== template) setTemplate(offered);

  // A title that is null or undefined falls back to the name of the template, while an empty
  // string would be sent as it is. The template id comes from the path, so it is there even when
  // the template has left the answer.
  const create = async (commit: Commit, { title, ...configured }: ConfiguredList) => {
    const { payload } = await commit<CreateWorkOrderQuery_Mutation>({
      mutation,
      variables: {
        workOrderTemplateId: id,
        name: title ?? template?.name,
        deadlineTimestamp: configured.deadlineTimestamp,
        expireTimestamp: configured.expireTimestamp,
        assignedPersonId: configured.assignedPersonId,
      },
    });
    // The person may have left the form while the server answered. The work order exists by then,
    // but moving them away from where they are now would be wrong.
    if (!isStillHere()) return;
    // Back leads to the open work orders, and not to this form.
    history.goUp(WORK_ORDER_INSTANCES);
    // Comes after goUp, so that the new work order lies on top of the open ones. If the answer
    // holds no work order, the person stays on that list.
    if (payload.workOrderInstance) history.push(withId(WORK_ORDER_INSTANCES, payload.workOrderInstance.id));
  };
  return (
    <ConfigurationState
      title={t("Work Order Templates")}
      query={result}
      data={template}
      empty={t("This template is no longer there")}
    >
      {({ name, rolesAssigned }) => (
        <ConfigurationForm
          isDisplayed
          // Without a deadline: nobody knows how long a repair takes.
          plan={{ displayTimestamp, deadline: null, expire: null, assignedPersonId: null }}
          template={{
            title: name ?? "",
            icon: "clipboard-check-outline",
            rolesAssigned: rolesAssigned ?? [],
          }}
          people={data?.people ?? []}
          onBack={() => history.goBack()}
          save={create}
          ensure={ensureCanCreate}
          failure={{
            event: "WORK_ORDER_NOT_CREATED",
            // Gives no text when errorOnCreatingListInstance returns something truthy for the
            // error, and the general message otherwise.
            text: (error) =>
              errorOnCreatingListInstance(error) ? null : t("The work order was not created."),
            log: logLists,
          }}
        />
      )}
    </ConfigurationState>
  );
};
