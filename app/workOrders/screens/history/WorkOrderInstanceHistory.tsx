/*
 * Shows one closed work order as the server has it, with its answers, notes and a way into the
 * history of each item. The query result goes through `RecordPage`, which deals with loading,
 * failure and a missing record, and only a record that was found reaches the frame and the
 * properties. The answers are for reading unless a build flag hands the edit actions on.
 */
import type { ComponentProps } from "react";
import { graphql } from "react-relay";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { getConnectionNodes, RecordPage, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_HISTORY } from "../../../items/navigation/paths";
import { ListDisplayPlaceholder } from "../../../lists/components/ListDisplayPlaceholder";
import { ListInstanceNotFound } from "../../../lists/components/ListInstanceNotFound";
import { useContentLanguages } from "../../../lists/components/useContentLanguages";
import { useHistory } from "../../../router";
import { WorkOrderFrame } from "../../components/WorkOrderFrame";
import { useOpenPropertyHistory } from "../properties/useOpenPropertyHistory";
import { usePropertyActions } from "../properties/usePropertyActions";
import { WorkOrderProperties } from "../properties/WorkOrderProperties";
import type { WorkOrderInstanceHistoryQuery } from "./__generated__/WorkOrderInstanceHistoryQuery.graphql";

/**
 * Unmasking merges the fields of the property and note fragments into this query's own type. The
 * properties can therefore be passed down as plain objects, without a `useFragment` for each, but
 * a change to those fragments changes the type here as well.
 */
const query = graphql`
  query WorkOrderInstanceHistoryQuery(
    $filter: WorkOrderInstancesFilter
    $languageCodes: [String!]
    $mode: ModeInput
  ) {
    allWorkOrderInstances(filter: $filter, mode: $mode) {
      edges {
        node {
          id
          completionTimestamp
          ...Header_instance
          ...WorkOrderMetadata_instance
          instanceProperties {
            ...propertyItem_property @relay(mask: false)
            notes {
              ...AppendedNotes_note @relay(mask: false)
            }
            instancePropertyHistory {
              id
            }
          }
        }
      }
    }
  }
`;

/** A closed work order. */
export const WorkOrderInstanceHistory = ({ id }: { readonly id: string }) => {
  const history = useHistory();
  const result = useLiveQuery<WorkOrderInstanceHistoryQuery>(
    query,
    { filter: { instanceIds: [id] }, languageCodes: useContentLanguages() },
    // Follows files, since photos arrive after the answers that they belong to.
    { online: true, tables: ["File"] },
  );
  // Undefined while loading as well as when the server knows no such id. `RecordPage` gets the
  // query too, so that "not found" appears only after an answer.
  const [workOrder] = getConnectionNodes(result.data?.allWorkOrderInstances);
  // Leads to the list, not to the entry before: after looking at two work orders in a row, one
  // step up is still the list.
  const close = () => history.goUp(WORK_ORDER_HISTORY);
  return (
    <RecordPage
      title={t("Closed work orders")}
      parent={close}
      isBesideColumn
      isOnServer
      query={result}
      data={workOrder}
      loading={<ListDisplayPlaceholder />}
      empty={<ListInstanceNotFound />}
      failed={t("The work order could not be read")}
    >
      {(instance) => (
        <WorkOrderFrame instance={instance} onPressBackButton={close}>
          <ClosedProperties
            instanceId={id}
            properties={instance.instanceProperties ?? []}
            completionTimestamp={instance.completionTimestamp}
          />
        </WorkOrderFrame>
      )}
    </RecordPage>
  );
};

interface ClosedProps extends Pick<
  ComponentProps<typeof WorkOrderProperties>,
  "properties" | "completionTimestamp"
> {
  /**
   * Needed only for the actions. It is split off from the rest, which goes to
   * `WorkOrderProperties` as it is.
   */
  readonly instanceId: string;
}

/** The answers of a closed work order. They can only be changed in builds with that flag. */
const ClosedProperties = ({ instanceId, ...rest }: ClosedProps) => {
  // Called whether or not the flag is on, because hooks must run in the same order on each render.
  // The flag decides only whether the actions are passed on, and without them the properties offer
  // no text field, menu or close button. With them, an edit goes to the server as a mutation.
  const { actions } = usePropertyActions({ instanceId, properties: rest.properties, online: true });
  return (
    <WorkOrderProperties
      {...rest}
      actions={isFlagEnabled("CLOSE_WORK_ORDER_UPDATE") ? actions : undefined}
      goToItemAudit={useOpenPropertyHistory(WORK_ORDER_HISTORY)}
    />
  );
};
