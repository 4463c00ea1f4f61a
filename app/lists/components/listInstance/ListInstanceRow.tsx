import { useCallback } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { useAppTheme } from "../../../components/theme";
import { useCurrent } from "../../../components/useCurrent";
import { FLOW_CANCEL_STRATEGY, FlowMetrics, logLists } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { openList, useOpenListId } from "../../../items/navigation/openList";
import { useListMode } from "../../../items/navigation/useListMode";
import { selectPersonToAssign } from "../../../items/state/lists";
import { isManageMode, ListTypes, WorkflowInstanceStatus } from "../../../listEngine/constants";
import { createListInstanceHeaderText, getTexts } from "../../../listEngine/kit/texts";
import { useHistory } from "../../../router";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { buildDeadlineText, deriveDueStatus, DUE_STATUS } from "../dueStatus";
import { countDays, isListDone } from "../listTimes";
import type {
  ListInstanceRow_listInstance$data as List,
  ListInstanceRow_listInstance$key,
} from "./__generated__/ListInstanceRow_listInstance.graphql";
import { getCheckpointFraction, getFractionCompleted } from "./fractions";
import { ListInstance } from "./ListInstance";
import { ListInstanceOverlay } from "./ListInstanceOverlay";
import { getConditionIcon, getSuccessCondition } from "./processCondition";
import { shouldRenderOverlay } from "./shouldRenderOverlay";

const fragment = graphql`
  fragment ListInstanceRow_listInstance on ListInstance {
    id
    instanceTitle
    displayTimestamp
    deadlineTimestamp
    completionTimestamp
    incompleteCount
    lateCount
    onTimeCount
    assignedPerson {
      id
      firstName
      lastName
    }
    correctiveActions {
      id
    }
    listTemplate {
      title
      localizedTitles(languageCodes: $languageCodes) {
        languageCode
        localizedText
      }
      canShareAll
      rolesAssigned {
        id
      }
      listType
    }
    workflowInstance {
      startTimestamp
      status
      currentStateNumber
      totalStatesCount
      workflow {
        unit {
          name
        }
      }
    }
    workflowStateInstance {
      conditions {
        resolutionType
        operator
        expectedResult
      }
    }
  }
`;

const STATUS_CHECK_INTERVAL = 30_000;

interface Props {
  readonly listInstance: ListInstanceRow_listInstance$key;
  /** The row's number in the column, for the accessible name. */
  readonly position: number;
  /** Other processes in the column have the same name. */
  readonly hasNamesakes?: boolean;
}

/** Reads what the row of one list shows: its title, when it is due, and how far it has come. */
export const ListInstanceRow = ({ listInstance, position, hasNamesakes = false }: Props) => {
  const list = useFragment(fragment, listInstance);
  const { id, listTemplate, assignedPerson } = list;
  const { colors } = useAppTheme();
  const { tasksDueAlertWindow } = useSelector(selectDeviceListsSettings);
  const dueStatus = useCurrent(() => deriveDueStatus(list, tasksDueAlertWindow), STATUS_CHECK_INTERVAL);
  const deadlineText = useCurrent(() => describeTime(list), STATUS_CHECK_INTERVAL);
  const history = useHistory();
  const open = useCallback(() => {
    FlowMetrics.begin("open_list", ({ listId }) => listId === id, logLists, {
      data: { listId: id },
      cancelStrategy: FLOW_CANCEL_STRATEGY.TAKE_LATEST,
    });
    openList(history, id);
  }, [history, id]);
  const isManaged = isManageMode({ mode: useListMode() });
  // The chosen person is kept after the screen for managers was left. In other columns nobody wants to assign lists.
  const person = useSelector((state: State) => (isManaged ? selectPersonToAssign(state) : null));
  const isVeiled = shouldRenderOverlay({
    assignedId: assignedPerson?.id,
    canShareAll: listTemplate?.canShareAll,
    rolesAssigned: listTemplate?.rolesAssigned,
    selectedPerson: person,
  });

  const texts = getTitles(list);
  const startText = hasNamesakes ? describeStart(list.workflowInstance?.startTimestamp) : undefined;
  const progress = getProgress(list);
  const process = getProcess(list);
  const isSubmitted = Boolean(list.completionTimestamp);
  const awaitsSubmission =
    !isSubmitted && (list.workflowInstance ? isMeasured(list) : progress.fractionNumeric === 1);
  const submission = isSubmitted ? t("Submitted") : awaitsSubmission ? t("Not submitted") : "";
  const assigneeName = isTask(list)
    ? [assignedPerson?.firstName, assignedPerson?.lastName].filter(Boolean).join(" ")
    : "";
  const correctiveActionCount = isTask(list) ? (list.correctiveActions?.length ?? 0) : 0;
  const accessibilityLabel = [
    t("List: %{title} #%{position}", { title: texts.title, position }),
    startText,
    ...(process.isFailedProcess
      ? [t("Process failed")]
      : [
          dueStatus === DUE_STATUS.PAST_DUE && t("Late"),
          deadlineText,
          list.workflowInstance
            ? t("Step %{fraction}", { fraction: progress.fractionString })
            : t("%{fraction} done", { fraction: progress.fractionString }),
          submission,
        ]),
    assigneeName,
    correctiveActionCount > 0 &&
      t(
        { one: "1 corrective action", other: "%{count} corrective actions" },
        { count: correctiveActionCount },
      ),
  ]
    .filter(Boolean)
    .join(", ");
  return (
    <View style={[styles.row, { borderBottomColor: colors.gray200 }]}>
      <View {...(isVeiled && OUT_OF_REACH)}>
        <ListInstance
          {...texts}
          altTitle={startText ?? texts.altTitle}
          {...progress}
          {...process}
          accessibilityLabel={accessibilityLabel}
          assigneeName={assigneeName}
          isRunningProcess={Boolean(list.workflowInstance) && !isSubmitted}
          isDone={isListDone(list)}
          submission={submission}
          deadlineText={deadlineText}
          dueStatus={dueStatus}
          isSelected={useOpenListId() === id}
          correctiveActionCount={correctiveActionCount}
          onPress={open}
        />
      </View>
      {isVeiled && person && <ListInstanceOverlay person={person} />}
    </View>
  );
};

/** The row is covered, and the keyboard and screen readers skip it too. */
const OUT_OF_REACH = { inert: true, "aria-hidden": true };

const isTask = ({ listTemplate }: List): boolean => listTemplate?.listType !== ListTypes.Log;

const getTitles = (list: List) => {
  const { title, localizedTitles, listType } = list.listTemplate ?? {};
  const { primary, secondary } = getTexts(title, localizedTitles);
  return {
    title: createListInstanceHeaderText(list.instanceTitle, primary, listType),
    altTitle: isTask(list) ? secondary : undefined,
  };
};

/** "3:05 PM", and on another day "3:05 PM, May 19" */
const formatTime = (seconds: number): string => {
  const time = inTextLanguage(fromSeconds(seconds));
  return time.format(countDays(time) === 0 ? "h:mm A" : "h:mm A, MMM D");
};

const describeStart = (seconds: number | null | undefined): string | undefined =>
  seconds ? t("Started at %{time}", { time: formatTime(seconds) }) : undefined;

/** When the list is due, or was completed if it never was. */
const describeTime = (list: List): string => {
  const { deadlineTimestamp, completionTimestamp, displayTimestamp } = list;
  return completionTimestamp && !deadlineTimestamp && isListDone(list)
    ? t("Completed at %{time}", { time: formatTime(completionTimestamp) })
    : buildDeadlineText(deadlineTimestamp, displayTimestamp);
};

/** Counts the items of a list, or the steps of a process. */
const getProgress = ({ workflowInstance, incompleteCount, lateCount, onTimeCount }: List) =>
  workflowInstance
    ? getCheckpointFraction(workflowInstance)
    : getFractionCompleted(incompleteCount ?? 0, (lateCount ?? 0) + (onTimeCount ?? 0));

/** Whether something was entered in the check of a running process. */
const isMeasured = ({ workflowInstance, lateCount, onTimeCount }: List): boolean =>
  workflowInstance?.status == null && (lateCount ?? 0) + (onTimeCount ?? 0) > 0;

const getProcess = (list: List) => {
  const { workflowInstance, workflowStateInstance } = list;
  const isFailedProcess = workflowInstance?.status === WorkflowInstanceStatus.Fail;
  const condition = isTask(list) ? null : getSuccessCondition(workflowStateInstance?.conditions);
  if (!condition) return { isFailedProcess };
  const unit = workflowInstance?.workflow?.unit?.name ?? "";
  return {
    isFailedProcess,
    conditionText: `${condition.expectedResult ?? ""}${unit}`,
    conditionIcon: getConditionIcon(condition.operator),
  };
};

const styles = StyleSheet.create({ row: { borderBottomWidth: 1 } });
