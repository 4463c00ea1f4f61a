/*
 * Shows the single items of a saved report, a row for each, below a line with the report's dates.
 * One query, driven by the id in the path, brings both the saved report, for its name and dates,
 * and the items. A row names the item and its list, tells when it was answered, and leads to the
 * audit page of that item when pressed.
 */
import { FlatList, StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { Divider, ListItem, Text } from "../../components";
import { toFormattedDate } from "../../core/time";
import { t } from "../../core/translator";
import { QueryState, useQuery } from "../../graphql/client";
import { REPORTS_PATH } from "../../items/navigation/reportsPaths";
import { createListInstanceHeaderText } from "../../listEngine/kit/texts";
import { getPastTime } from "../../lists/components/listTimes";
import { useHistory, useParams } from "../../router";
import { ReportPage } from "../components/ReportPage";
import { getFilterDateText } from "../savedFilter";
import { useReportMetric } from "../useReportMetric";
import type {
  ItemResultsReportContainer_online_Query,
  ItemResultsReportContainer_online_Query$data,
} from "./__generated__/ItemResultsReportContainer_online_Query.graphql";

const query = graphql`
  query ItemResultsReportContainer_online_Query($id: ID!, $filter: ItemResultsFilter!) {
    reportFilter(id: $id) {
      id
      name
      reportType
      fields {
        id
        name
        values
      }
    }
    itemResults(filter: $filter) {
      id
      completionTimestamp
      itemTemplate {
        id
        text
      }
      listInstance {
        id
        displayTimestamp
        deadlineTimestamp
        completionTimestamp
        instanceTitle
        listTemplate {
          id
          title
        }
      }
    }
  }
`;

/**
 * One element of the array in the generated type, so it follows the query when fields are added or
 * removed.
 */
type Item = NonNullable<ItemResultsReportContainer_online_Query$data["itemResults"]>[number];

/** Shows the items in the lists of a report, each with the time of its answer. */
export const ItemResultsReport = () => {
  const { filterId = "" } = useParams<"filterId">();
  const history = useHistory();
  // The id goes out twice, once to fetch the saved report and once as the filter for the items. No
  // dates are worked out here, unlike in the completion reports, which send a time window.
  const result = useQuery<ItemResultsReportContainer_online_Query>(query, {
    id: filterId,
    filter: { reportFilterId: filterId },
  });
  const { data, error } = result;
  // Undefined until there is data, then whether there is at least one item. Null results count as
  // none.
  useReportMetric(error, data ? Boolean(data.itemResults?.length) : undefined);
  // Not there while the query runs, so the page has a general title until the name arrives.
  const report = data?.reportFilter;
  return (
    <ReportPage title={report?.name ?? t("Reports")}>
      <QueryState query={result} data={data?.itemResults} empty={t("No lists in this time")}>
        {(items) => (
          <FlatList
            data={items}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => (
              <ItemRow item={item} onPress={() => history.push(REPORTS_PATH.ITEM_AUDITS + item.id)} />
            )}
            ItemSeparatorComponent={Divider}
            ListHeaderComponent={
              <Text style={styles.dates}>{getFilterDateText({ fields: report?.fields })}</Text>
            }
            contentContainerStyle={styles.content}
          />
        )}
      </QueryState>
    </ReportPage>
  );
};

const ItemRow = ({ item, onPress }: { readonly item: Item; readonly onPress: () => void }) => {
  const { completionTimestamp, itemTemplate, listInstance } = item;
  // Made from the list's own title and that of its template, with an empty text for a template
  // that is missing. It is trimmed below because a comma follows directly.
  const list = createListInstanceHeaderText(
    listInstance?.instanceTitle,
    listInstance?.listTemplate?.title ?? "",
  );
  // Two different times are shown: the description has that of the list, the right side that of
  // the answer. An item without a completion time reads "Not answered".
  return (
    <ListItem
      title={itemTemplate?.text ?? ""}
      description={`${list.trim()}, ${toFormattedDate(listInstance && getPastTime(listInstance))}`}
      right={<Text>{completionTimestamp ? toFormattedDate(completionTimestamp) : t("Not answered")}</Text>}
      onPress={onPress}
    />
  );
};

/**
 * Rows fill a narrow screen but stop at 960 and are centred beyond that: on a width of 1200, 120
 * stay free on each side.
 */
const styles = StyleSheet.create({
  content: { width: "100%", maxWidth: 960, alignSelf: "center", paddingBottom: 24 },
  dates: { padding: 16, textAlign: "center" },
});
