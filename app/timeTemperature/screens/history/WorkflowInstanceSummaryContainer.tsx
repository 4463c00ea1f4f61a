/*
 * Loads one process by id and shows who started and ended it, its last temperature and the checks
 * answered during it. The container owns the query and the way back, and gives the header fallback
 * texts until data arrives. QueryState then decides between its loading, empty and failed views
 * and the Summary, which gets a process that is not null and only formats it.
 */
import { Fragment } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import {
  Divider,
  Heading,
  IconButton,
  ListItem,
  Text,
  useAppTheme,
  useDimensions,
} from "../../../components";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import { TIME_TEMP_LOG_HISTORY } from "../../../items/navigation/paths";
import { getAnswerText } from "../../../listEngine/itemTypeConfig";
import { getLastTemperatureText } from "../../../lists/components/processes/temperature";
import { useHistory, useWayBack } from "../../../router";
import type {
  WorkflowInstanceSummaryContainer_online_Query,
  WorkflowInstanceSummaryContainer_online_Query$data,
} from "./__generated__/WorkflowInstanceSummaryContainer_online_Query.graphql";
import { checkHasFailed, getDisplayTime, getEndText, getProcessDisplayName } from "./texts";

/**
 * The item fragment is unmasked, so its fields become part of this query's own type. That is what
 * lets Summary read completionTimestamp, itemTemplate and person from an answer without a
 * useFragment call for each.
 */
const query = graphql`
  query WorkflowInstanceSummaryContainer_online_Query($id: ID!) {
    workflowInstance(id: $id) {
      id
      batch
      status
      lastValue
      startTimestamp
      endTimestamp
      product {
        name
      }
      workflow {
        name
        unit {
          name
        }
      }
      startPerson {
        firstName
        lastName
      }
      endPerson {
        firstName
        lastName
      }
      listInstances {
        id
        itemResults {
          id
          ...summarisedItem_itemResult @relay(mask: false)
        }
      }
    }
  }
`;

/** The header with its "Back" button is there even if the process could not be read. */
export const WorkflowInstanceSummaryContainer = ({ id }: { readonly id: string }) => {
  const history = useHistory();
  const { isMobile } = useDimensions();
  const result = useQuery<WorkflowInstanceSummaryContainer_online_Query>(query, { id });
  // Undefined before there is data and null if the id finds nothing, hence the fallbacks in the
  // header.
  const process = result.data?.workflowInstance;
  // Goes back to the list with the range kept, as the query string is read at the time of the
  // call. Replacing the entry means that "back" does not reopen the summary just left.
  const leave = () => history.replace(TIME_TEMP_LOG_HISTORY + history.location.search);
  // The hook has to run on every render, so the choice lies in its argument: on wide screens,
  // where the list stays visible beside the summary, it gets undefined.
  useWayBack(isMobile ? leave : undefined);
  return (
    <View style={styles.fill}>
      <Header
        title={process ? getProcessDisplayName(process.product?.name, process.batch) : t("Process")}
        subtitle={process?.workflow?.name ?? ""}
        hasFailed={process ? checkHasFailed(process) : false}
        onIconPress={isMobile ? leave : undefined}
      />
      <QueryState
        query={result}
        data={process}
        empty={t("This process is no longer there")}
        failed={t("The process could not be read")}
      >
        {(found) => <Summary process={found} />}
      </QueryState>
    </View>
  );
};

interface HeaderProps {
  readonly title: string;
  readonly subtitle: string;
  readonly hasFailed: boolean;
  /**
   * Without a handler the header has no button at all.
   */
  readonly onIconPress?: () => void;
}

/**
 * Stays free of process data, so it can be drawn with placeholder texts while nothing is loaded.
 * The coloured bar next to the title turns red for a failed process.
 */
const Header = ({ title, subtitle, hasFailed, onIconPress }: HeaderProps) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.header, { borderColor: colors.divider, backgroundColor: colors.surface }]}>
      {onIconPress && (
        <IconButton iconName="arrow-left" accessibilityLabel={t("Back button")} onPress={onIconPress} />
      )}
      <View style={[styles.indicator, { backgroundColor: hasFailed ? colors.red600 : colors.primary }]} />
      <View style={styles.fill}>
        <Heading level={2} variant="h6" numberOfLines={2}>
          {title}
        </Heading>
        <Text variant="body2" numberOfLines={1} style={{ color: colors.textMuted }}>
          {subtitle}
        </Text>
      </View>
    </View>
  );
};

/**
 * Its heading level is 3, one below the title in Header, so that assistive technology finds the
 * checks under the process.
 */
const SectionDivider = ({ text }: { readonly text: string }) => {
  const { colors } = useAppTheme();
  return (
    <Heading
      level={3}
      variant="button"
      style={[styles.section, { borderColor: colors.divider, backgroundColor: colors.gray100 }]}
    >
      {text}
    </Heading>
  );
};

/**
 * Taken from the generated query type, so it follows any change to the fields asked for above.
 */
type Process = NonNullable<WorkflowInstanceSummaryContainer_online_Query$data["workflowInstance"]>;

const Summary = ({ process }: { readonly process: Process }) => {
  const { startTimestamp, startPerson, endPerson, lastValue, workflow } = process;
  // Collects the answers of all list instances into one list and drops null entries and those
  // without a completion time. Two lists with 3 and 2 results, one of them not completed, give 4
  // answers. The comparison is with null, so a timestamp of 0 would count as completed.
  const answers = (process.listInstances ?? []).flatMap(({ itemResults }) =>
    (itemResults ?? []).flatMap((answer) => (answer?.completionTimestamp == null ? [] : [answer])),
  );
  // The "Nobody has checked it." row depends on the filtered answers, so it also appears when
  // results exist but none is completed. In a check's description an absent person is filtered out
  // before the join, which leaves the time without a trailing comma.
  return (
    <ScrollView>
      <ListItem title={getEndText(process)} description={endPerson && getFullName(endPerson)} />
      <Divider />
      <ListItem
        title={t("Started at %{time}", { time: getDisplayTime(startTimestamp ?? 0) })}
        description={startPerson && getFullName(startPerson)}
      />
      <Divider />
      <ListItem
        title={t("Last temp")}
        description={getLastTemperatureText(lastValue, workflow?.unit?.name)}
      />
      <SectionDivider text={t("Checks")} />
      {answers.length === 0 && <ListItem title={t("Nobody has checked it.")} />}
      {answers.map((answer) => (
        <Fragment key={answer.id}>
          <ListItem
            title={`${answer.itemTemplate?.text ?? ""}: ${getAnswerText(answer.itemTemplate?.type, answer)}`}
            description={[
              getDisplayTime(answer.completionTimestamp ?? 0),
              answer.person && getFullName(answer.person),
            ]
              .filter(Boolean)
              .join(", ")}
          />
          <Divider />
        </Fragment>
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderBottomWidth: 1,
  },
  indicator: { width: 8, alignSelf: "stretch", borderRadius: 4 },
  section: {
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    textTransform: "uppercase",
  },
});
