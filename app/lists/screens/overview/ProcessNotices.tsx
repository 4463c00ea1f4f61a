import type { ReactElement, ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { LoginRow } from "../../../auth/components/LoginRow";
import { Button, Divider, EmptyState, Icon, ListItem, useAppTheme } from "../../../components";
import { useCurrent } from "../../../components/useCurrent";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../../core/time";
import { CALENDAR_EVALUATORS, getDisplayTimeRange } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery, useReadAgain } from "../../../graphql/client";
import { openList, useOpenListId } from "../../../items/navigation/openList";
import { getProcessHistoryPath } from "../../../items/navigation/processHistory";
import { useHistory } from "../../../router";
import { selectSettings } from "../../../state/settings/companySettings";
import { selectIsCutOff } from "../../../state/syncInfo";
import { buildDeadlineText } from "../../components/dueStatus";
import { formatCalendarTime } from "../../components/listTimes";
import type { ProcessNoticesQuery } from "./__generated__/ProcessNoticesQuery.graphql";
import {
  type ComingCheck,
  type FailedProcess,
  getProcessNews,
  hasPresentProcess,
  type ProcessNews,
} from "./processNews";
import { CHECK_INTERVAL, useVariables } from "./useListInstances";

const query = graphql`
  query ProcessNoticesQuery($listFilter: ListInstancesFilter, $mode: ModeInput) {
    listInstances(filter: $listFilter, mode: $mode) {
      id
      instanceTitle
      workflowInstance {
        id
        status
        startTimestamp
        endTimestamp
        listInstances {
          id
          completionTimestamp
          deadlineTimestamp
          displayTimestamp
          expireTimestamp
        }
      }
    }
  }
`;

interface News extends ProcessNews {
  /** There are more, out of sight until somebody signs in. */
  readonly isLoginNeeded: boolean;
}

const useProcessNews = () => {
  const { timezone } = useSelector(selectSettings);
  const { start: today } = getDisplayTimeRange(CALENDAR_EVALUATORS.TODAY, timezone);
  const { isAuthed } = useAuth();
  // Reads from yesterday on: what has failed since the evening may have begun hours before.
  const listFilter = {
    ...useVariables().listFilter,
    completionStatus: "BOTH",
    displayAfterTimestamp: today - ONE_DAY_IN_SECONDS,
  } as const;
  const result = useLiveQuery<ProcessNoticesQuery>(query, { listFilter });
  useReadAgain(result, CHECK_INTERVAL);
  const locked = useLiveQuery<ProcessNoticesQuery>(
    query,
    { listFilter: { ...listFilter, isShareAll: false } },
    { skip: isAuthed },
  );
  const checks = result.data?.listInstances;
  if (!checks || (locked.loading && !locked.data)) return { ...result, news: null };
  const isLoginNeeded = hasPresentProcess(locked.data?.listInstances ?? [], today);
  return { ...result, news: { ...getProcessNews(checks, nowInSeconds(), today), isLoginNeeded } };
};

const useHistoryOf = ({ isFromEarlier }: ProcessNews) => {
  const history = useHistory();
  const { timezone } = useSelector(selectSettings);
  return () => history.push(getProcessHistoryPath(isFromEarlier ? "LAST_7_DAYS" : "TODAY", timezone));
};

/** Said of food whose next check only the server makes. */
const describeAwaited = (isCutOff: boolean) =>
  isCutOff
    ? ({ icon: "wifi-strength-off-outline", text: t("The next step comes with the connection") } as const)
    : ({ icon: "sun-snowflake", text: t("The next step is on its way") } as const);

const getLoginText = () => t("Log in to go on here.");

const listNames = (names: readonly string[]): string => names.join(", ");

/**
 * With their times, or the same food that somebody has started anew would look failed. The latest comes first, as there may not be
 * room for all.
 */
const listFailed = (failed: readonly FailedProcess[]): string =>
  failed
    .toSorted((one, other) => other.endTimestamp - one.endTimestamp)
    .map(({ name, endTimestamp }) => `${name}: ${formatCalendarTime(endTimestamp)}`)
    .join("\n");

/** The row stands above the checks, and must leave room for them. The history has all that has failed. */
const MOST_LINES = 3;

interface Props {
  /** Draws the checks to be done. What it is given scrolls with them, below them. */
  readonly children: (coming?: ReactElement) => ReactNode;
}

/**
 * Names food that has no check to be done, around those that there are: above them what has failed or waits for the
 * server, and below them what is held until its next check.
 */
export const ProcessNotices = ({ children }: Props) => {
  const { news } = useProcessNews();
  return (
    <>
      {news && <Notices news={news} />}
      {children(news ? <ComingChecks checks={news.coming} /> : undefined)}
      {news?.isLoginNeeded && <LoginRow title={getLoginText()} />}
    </>
  );
};

const Notices = ({ news }: { readonly news: ProcessNews }) => {
  const { icon, text } = describeAwaited(useSelector(selectIsCutOff));
  return (
    <>
      {news.awaited.length > 0 && (
        <>
          <ListItem left={icon} title={text} description={listNames(news.awaited)} />
          <Divider />
        </>
      )}
      {news.failed.length > 0 && <FailedProcesses news={news} />}
    </>
  );
};

const ComingChecks = ({ checks }: { readonly checks: readonly ComingCheck[] }) =>
  checks.map((check) => <ComingCheckRow key={check.id} check={check} />);

/** Opens the check, since its options end the process of a product that is sold out. */
const ComingCheckRow = ({ check }: { readonly check: ComingCheck }) => {
  const history = useHistory();
  const deadline = useCurrent(() => buildDeadlineText(check.deadlineTimestamp), CHECK_INTERVAL * 1000);
  return (
    <>
      <ListItem
        left="clock-outline"
        title={check.name}
        description={t("Next check: %{deadline}", { deadline })}
        selected={useOpenListId() === check.id}
        onPress={() => openList(history, check.id)}
      />
      <Divider />
    </>
  );
};

const FailedProcesses = ({ news }: { readonly news: ProcessNews }) => {
  const { colors } = useAppTheme();
  return (
    <>
      <ListItem
        left={<Icon name="alert-octagon" color={colors.error} />}
        title={t("Process failed")}
        description={listFailed(news.failed)}
        descriptionNumberOfLines={MOST_LINES}
        onPress={useHistoryOf(news)}
      />
      <Divider />
    </>
  );
};

/** Shown when no process can be worked on. It has a tick only when none has failed or waits, whoever may see it. */
export const NoProcess = () => {
  const { news, ...result } = useProcessNews();
  return (
    <QueryState query={result} data={news} failed={t("The processes could not be read")}>
      {(known) => <NothingInProgress news={known} />}
    </QueryState>
  );
};

const NothingInProgress = ({ news }: { readonly news: News }) => {
  const isCutOff = useSelector(selectIsCutOff);
  const seeHistory = useHistoryOf(news);
  const { login } = useAuth();
  if (news.coming.length > 0)
    return (
      <>
        <ScrollView style={styles.fill}>
          <Notices news={news} />
          <ComingChecks checks={news.coming} />
        </ScrollView>
        {news.isLoginNeeded && <LoginRow title={getLoginText()} />}
      </>
    );
  return (
    <EmptyState {...describe(news, isCutOff)}>
      {news.failed.length > 0 && (
        <Button outlined icon="history" onPress={seeHistory}>
          {t("See history")}
        </Button>
      )}
      {news.isLoginNeeded && <Button onPress={() => void login()}>{t("Log in with pin")}</Button>}
    </EmptyState>
  );
};

function describe({ awaited, failed, isLoginNeeded }: News, isCutOff: boolean) {
  const failures = failed.length > 0 ? [t("Process failed"), listFailed(failed)] : [];
  if (awaited.length > 0) {
    const caption = [listNames(awaited), ...failures].join("\n");
    const { icon, text: header } = describeAwaited(isCutOff);
    return { icon, header, caption } as const;
  }
  const header = isLoginNeeded ? getLoginText() : t("No process in progress");
  if (failed.length > 0) return { icon: "thermometer-alert", header, caption: failures.join("\n") } as const;
  if (isLoginNeeded) return { icon: "lock-outline", header } as const;
  return { icon: "check-circle-outline", header, caption: t("Start one with the button below.") } as const;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
