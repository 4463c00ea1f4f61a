/*
 * Reads the work order named in the path and keeps it up to date through a live query. Once there
 * is data, the inner component combines it with answers that are entered but not yet saved, and
 * works out from both whether the work order can be closed. The list gets the functions that
 * change items only while the work order is open, and so does its footer, the closing button.
 */
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { useEntered, useRestoredAnswers, withEntered } from "../../../items/saving/unsavedAnswers";
import { checkIsReadOnlyType } from "../../../listEngine/items";
import { ListItemsPlaceHolder } from "../../../lists/components/ListDisplayPlaceholder";
import { useContentLanguages } from "../../../lists/components/useContentLanguages";
import { useParams } from "../../../router";
import type { WorkOrderProperty } from "../../components/propertyItem";
import type { WorkOrderPropertiesContainerQuery } from "./__generated__/WorkOrderPropertiesContainerQuery.graphql";
import { CloseWorkOrderButton } from "./CloseWorkOrderButton";
import { useOpenPropertyHistory } from "./useOpenPropertyHistory";
import { usePropertyActions } from "./usePropertyActions";
import { WorkOrderProperties } from "./WorkOrderProperties";

const query = graphql`
  query WorkOrderPropertiesContainerQuery($id: ID!, $languageCodes: [String!], $mode: ModeInput) {
    workOrderInstance(id: $id, mode: $mode) {
      id
      completionTimestamp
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
`;

/** The items of the work order in the path, and the button that closes it. */
export const WorkOrderPropertiesContainer = () => {
  const { workOrderInstanceId: id = "" } = useParams<"workOrderInstanceId">();
  const result = useLiveQuery<WorkOrderPropertiesContainerQuery>(query, {
    id,
    languageCodes: useContentLanguages(),
  });
  const workOrder = useLatestAnswer(result)?.workOrderInstance;
  useRestoredAnswers();
  return (
    <QueryState
      query={result}
      data={workOrder}
      loading={<ListItemsPlaceHolder />}
      failed={t("The work order could not be read")}
    >
      {({ completionTimestamp, instanceProperties }) => (
        <OpenProperties
          instanceId={id}
          completionTimestamp={completionTimestamp}
          properties={instanceProperties ?? []}
        />
      )}
    </QueryState>
  );
};

interface Props {
  readonly instanceId: string;
  readonly completionTimestamp: number | null | undefined;
  readonly properties: readonly WorkOrderProperty[];
}

const OpenProperties = ({ instanceId, completionTimestamp, properties }: Props) => {
  // Called for a closed work order too, since hooks have to run in the same order on every draw.
  // What it returns is then simply not passed on.
  const { actions, getItemResults } = usePropertyActions({ instanceId, properties });
  // Another device may have closed it meanwhile.
  const isClosed = Boolean(completionTimestamp);
  // Entered answers are laid over the stored ones first, so a required text enables the closing
  // button while it is still being typed, and one tap can save and close. Items without a
  // completion time remain, such as a stopwatch that is still running.
  const open = withEntered(properties, useEntered()).filter(
    ({ completionTimestamp: isAnswered }) => !isAnswered,
  );
  // Texts and titles take no answer and so remain among the open items, which is why isDone checks
  // their types instead of asking for an empty list. If only a text is open, closing asks nothing.
  // An open optional number brings up the question, and an open required one disables the button.
  return (
    <WorkOrderProperties
      properties={properties}
      completionTimestamp={completionTimestamp}
      actions={isClosed ? undefined : actions}
      goToItemAudit={useOpenPropertyHistory(WORK_ORDER_INSTANCES)}
      footer={
        isClosed ? undefined : (
          <CloseWorkOrderButton
            instanceId={instanceId}
            disabled={open.some(({ itemTemplate }) => itemTemplate?.isRequired)}
            isDone={open.every(checkIsReadOnlyType)}
            getItemResults={getItemResults}
          />
        )
      }
    />
  );
};
