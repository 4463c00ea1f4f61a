/*
 * Changes the name, times and assignee of the work order whose id is in the path. The live query
 * supplies the present values, which are turned into the plan that ConfigurationForm starts from,
 * and the template supplies the default title and the roles. Closed work orders are kept out of
 * the form by handing ConfigurationState no data for them. After a successful update the person
 * returns to the screen they came from.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { type Commit, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import {
  ConfigurationForm,
  type ConfiguredList,
} from "../../../lists/components/configuration/ConfigurationForm";
import { ConfigurationState } from "../../../lists/components/configuration/ConfigurationState";
import { OwnPage } from "../../../lists/components/OwnPage";
import { useHistory, useIsStillHere, useParams } from "../../../router";
import type { EditWorkOrderQuery } from "./__generated__/EditWorkOrderQuery.graphql";
import type { EditWorkOrderQuery_Mutation } from "./__generated__/EditWorkOrderQuery_Mutation.graphql";

/**
 * The completion time is asked for only to tell closed work orders from open ones. The template
 * comes along because its name is the fallback title and its roles go to the form.
 */
const query = graphql`
  query EditWorkOrderQuery($filter: WorkOrderInstancesFilter, $mode: ModeInput) {
    workOrderInstances(filter: $filter, mode: $mode) {
      id
      name
      displayTimestamp
      expireTimestamp
      deadlineTimestamp
      completionTimestamp
      assignedPerson {
        id
      }
      template {
        id
        name
        rolesAssigned {
          id
          name
        }
      }
    }
    people(mode: $mode) {
      id
      ...AssignedToRow_people
    }
  }
`;

/**
 * Only the id is asked for in return, since update does not read the answer.
 */
const mutation = graphql`
  mutation EditWorkOrderQuery_Mutation($input: UpdateWorkOrderInstanceInput!) {
    updateWorkOrderInstance(input: $input) {
      workOrderInstance {
        id
      }
    }
  }
`;

/** The form for an existing work order. Its display time stays as it is. */
export const EditWorkOrder = () => (
  <OwnPage title={t("Edit Work Order")} start={WORK_ORDER_INSTANCES}>
    <WorkOrderForm />
  </OwnPage>
);

const WorkOrderForm = () => {
  const history = useHistory();
  const isStillHere = useIsStillHere();
  // Saving needs no check of the template here, unlike making a work order, so a login is what the
  // form has to ensure.
  const { ensureLoginAsync } = useAuth();
  const { id = "" } = useParams<"id">();
  const result = useLiveQuery<EditWorkOrderQuery>(query, { filter: { instanceIds: [id] } });
  const data = useLatestAnswer(result);
  // One id is asked for, so the first entry is the work order, or undefined when the server has
  // none with that id.
  const workOrder = data?.workOrderInstances?.[0];

  // Without a title the name of the template is sent, so clearing it to null or undefined goes
  // back to the default. The display time is part of the plan but is left out of the variables.
  const update = async (commit: Commit, { title, ...configured }: ConfiguredList) => {
    await commit<EditWorkOrderQuery_Mutation>({
      mutation,
      variables: {
        id,
        name: title ?? workOrder?.template?.name,
        deadlineTimestamp: configured.deadlineTimestamp,
        expireTimestamp: configured.expireTimestamp,
        assignedPersonId: configured.assignedPersonId,
      },
    });
    // Runs only once the commit has succeeded, because a failed one throws before it. Somebody who
    // has already left the form is not sent back a second time.
    if (isStillHere()) history.goBack();
  };
  // Three cases meet here. An open work order is passed on and the form is drawn; one with a
  // completion time becomes null and is reported as closed; a missing one stays undefined and is
  // reported as no longer there. In the plan, a deadline or expiry of 0 turns into null and so
  // counts as none, because of the || operator. The display time uses ?? instead, so a 0 would be
  // kept and only a missing value is replaced by the present time.
  return (
    <ConfigurationState
      title={t("Edit Work Order")}
      query={result}
      data={workOrder?.completionTimestamp ? null : workOrder}
      empty={workOrder ? t("This work order is closed") : t("This work order is no longer there")}
    >
      {({ name, template, assignedPerson, ...times }) => (
        <ConfigurationForm
          isDisplayed
          plan={{
            displayTimestamp: times.displayTimestamp ?? nowInSeconds(),
            deadline: times.deadlineTimestamp || null,
            expire: times.expireTimestamp || null,
            assignedPersonId: assignedPerson?.id ?? null,
          }}
          template={{
            title: template?.name ?? "",
            icon: "clipboard-check-outline",
            rolesAssigned: template?.rolesAssigned ?? [],
          }}
          listTitle={name}
          people={data?.people ?? []}
          onBack={() => history.goBack()}
          save={update}
          ensure={ensureLoginAsync}
          failure={{
            event: "WORK_ORDER_NOT_CHANGED",
            text: t("The work order was not changed."),
            log: logLists,
          }}
        />
      )}
    </ConfigurationState>
  );
};
