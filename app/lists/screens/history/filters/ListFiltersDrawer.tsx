/*
 * Edits a draft of the history's filters and puts it into the route when Apply is pressed. The
 * draft is read from the route once, each control changes it through `change`, and closing without
 * Apply leaves the route as it was. One query brings the people and templates to choose from. When
 * it fails, only those two rows give way to a message, so that status, days and grouping can still
 * be set. Both pickers are drawers of their own, awaited as promises, and their choice goes into
 * the same draft.
 */
import { useState } from "react";
import { View } from "react-native";
import { graphql } from "react-relay";
import { Divider, ListItem, type PopupProps, usePromisePortal } from "../../../../components";
import { BottomActionButton } from "../../../../components/BottomActionButton";
import { ChipRow } from "../../../../components/ChipRow";
import { DateRangeSection } from "../../../../components/dateRange/DateRangeSection";
import { Drawer } from "../../../../components/Drawer";
import { MultiSelectDrawer } from "../../../../components/SelectDrawer";
import { logLists } from "../../../../core/logging";
import { getFullName } from "../../../../core/text/names";
import { now } from "../../../../core/time";
import { t } from "../../../../core/translator";
import { getCurrentModeInput, QueryState, useQuery } from "../../../../graphql/client";
import {
  ALL,
  extractFiltersFromRoute,
  type HistoryFilters,
} from "../../../../items/navigation/historyFilters";
import { LIST_REVIEW_BY_GROUP } from "../../../../items/navigation/paths";
import { REVIEW_FILTERS } from "../../../../listEngine/logEvents";
import { useHistory } from "../../../../router";
import { stringifyQuery } from "../../../../router/queryString";
import type { ListFiltersDrawer_online_Query } from "./__generated__/ListFiltersDrawer_online_Query.graphql";
import { getPeopleSelectionText, getTemplateSelectionText, getTemplateTitle } from "./selectionTexts";

/**
 * People and templates come in one request, so their two rows appear together and a single retry
 * brings back both.
 */
const query = graphql`
  query ListFiltersDrawer_online_Query(
    $filter: ListTemplatesFilter
    $countFilter: ListInstanceCountFilter!
    $mode: ModeInput!
    $sortOrder: OrderListTemplatesInput!
    $locationId: ID!
  ) {
    listTemplates(filter: $filter, mode: $mode, sortOrder: $sortOrder) {
      id
      title
      listInstanceCount(filter: $countFilter)
      plannedCASourceItemTemplateParentId
    }
    location(id: $locationId) {
      id
      employees {
        id
        firstName
        lastName
      }
    }
  }
`;

const BY_TITLE = { orderBy: "title", orderDirection: "ASC" };
/**
 * Serves both pickers, since employees and templates alike are told apart by `id`.
 */
const genericKeyExtractor = ({ id }: { readonly id: string }): string => id;

/** The filters of the history. They stand in the route, so that going back restores the earlier ones. */
export const ListFiltersDrawer = ({ open, requestClose, cancel }: PopupProps) => {
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  // The function runs on the first render only. A route that changes while the drawer stays
  // mounted doesn't overwrite what has been chosen in it.
  const [filters, setFilters] = useState(() => extractFiltersFromRoute(history.location.search));
  // Merges into the current state rather than into the `filters` of this render, so that two
  // changes made before the next render both last.
  const change = (changes: Partial<HistoryFilters>) => setFilters((current) => ({ ...current, ...changes }));
  const { dateRange, listTemplates: selectedTemplateIds, personIds, status, display, groupBy } = filters;
  const [from, to] = dateRange;

  // Counts lists of the whole year that can be chosen, so that the templates offered don't depend on the chosen days.
  const [countFilter] = useState(() => ({
    displayAfterTimestamp: now().subtract(1, "year").unix(),
    displayBeforeTimestamp: now().unix(),
  }));
  // `countFilter` has to come from state: with now() read on every render, the variables would
  // differ from one second to the next, and with them the query.
  const result = useQuery<ListFiltersDrawer_online_Query>(query, {
    filter: { isActive: true },
    countFilter,
    sortOrder: BY_TITLE,
    locationId: getCurrentModeInput().id,
  });
  // Truthy only when both the location and the templates have come. An empty array of templates
  // still counts as offered, while a null location brings the message even if templates were read.
  const offered = result.data?.location && result.data.listTemplates;
  const employees = result.data?.location?.employees ?? [];
  // A template that is already chosen stays in the list although its count is 0, since it could
  // otherwise neither be named nor unticked. With counts of 3 for "a" and 0 for "b" and "c", and
  // "b" chosen, "a" and "b" are offered. A count that is null isn't 0, so that template stays too.
  const listTemplates = (result.data?.listTemplates ?? []).filter(
    ({ id, listInstanceCount }) => listInstanceCount !== 0 || selectedTemplateIds.includes(id),
  );

  const choosePeople = async () => {
    const { data } = await showPortalAsync(MultiSelectDrawer<(typeof employees)[number]>, {
      title: t("People"),
      items: employees,
      selected: personIds,
      labelExtractor: getFullName,
      idExtractor: genericKeyExtractor,
    });
    // An empty array is truthy, so unticking everybody does clear the filter. Only a picker that
    // closes without data leaves the earlier choice.
    if (data) change({ personIds: data });
  };
  // ALL stands in the filter for no choice of templates and is no template's id. It is taken out
  // before the picker opens and put back when nothing is picked: [ALL] opens the picker with [],
  // and an empty result becomes [ALL] again, while ["opening"] is kept as it is.
  const chooseTemplates = async () => {
    const { data } = await showPortalAsync(MultiSelectDrawer<(typeof listTemplates)[number]>, {
      title: t("Templates"),
      items: listTemplates,
      selected: selectedTemplateIds.filter((id) => id !== ALL),
      labelExtractor: getTemplateTitle,
      idExtractor: genericKeyExtractor,
    });
    if (data) change({ listTemplates: data.length > 0 ? data : [ALL] });
  };
  // The only place where the draft leaves the drawer. The open day or template isn't added to the
  // new query, so the history starts again at its groups.
  const apply = () => {
    requestClose();
    logLists(REVIEW_FILTERS, { ...filters });
    // `groupBy` counts twice: it selects the path, such as /lists/history/templates for "LIST",
    // and it also stands in the query, from which the next screen reads it.
    history.push(`${LIST_REVIEW_BY_GROUP[groupBy]}?${stringifyQuery({ ...filters })}`);
  };

  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Filter")} onClose={requestClose} />
      <Divider />
      <Drawer.Content style={CONTENT}>
        <View style={!offered && MESSAGE}>
          <QueryState
            query={result}
            data={offered}
            inline
            failed={t("People and templates could not be read")}
            offline={t("People and templates can be chosen when there is a connection.")}
          >
            {() => (
              <>
                <Drawer.ContentSection label={t("People")}>
                  <ListItem
                    title={t("Assigned Lists")}
                    description={getPeopleSelectionText(employees, personIds)}
                    onPress={() => void choosePeople()}
                  />
                </Drawer.ContentSection>
                <Drawer.ContentSection label={t("Filter by Lists")}>
                  <ListItem
                    title={t("Templates")}
                    description={getTemplateSelectionText(listTemplates, selectedTemplateIds)}
                    onPress={() => void chooseTemplates()}
                  />
                </Drawer.ContentSection>
              </>
            )}
          </QueryState>
        </View>
        <ChipRow
          caption={t("Status")}
          options={[
            { value: "BOTH" as const, label: t("All") },
            { value: "COMPLETE" as const, label: t("Complete") },
            { value: "INCOMPLETE" as const, label: t("Incomplete") },
          ]}
          checkIsSelected={(value) => value === status}
          onChange={(value) => change({ status: value })}
        />
        <DateRangeSection
          from={from}
          to={to}
          setSelectedDateRange={(start, end) => change({ dateRange: [start, end] })}
        />
        <ChipRow
          caption={t("The days are those of")}
          options={[
            { value: "DISPLAY" as const, label: t("Display time") },
            { value: "DEADLINE" as const, label: t("Deadline") },
          ]}
          checkIsSelected={(value) => value === display}
          onChange={(value) => change({ display: value })}
        />
        <ChipRow
          caption={t("Group by")}
          options={[
            { value: "DAY" as const, label: t("Day") },
            { value: "LIST" as const, label: t("List") },
          ]}
          checkIsSelected={(value) => value === groupBy}
          onChange={(value) => change({ groupBy: value })}
        />
      </Drawer.Content>
      <BottomActionButton buttonText={t("Apply")} onPress={apply} />
    </Drawer>
  );
};

/**
 * The content has no padding at the sides because its rows bring their own. The query's message
 * has none, so MESSAGE is added for as long as `offered` is falsy.
 */
const CONTENT = { padding: 0, paddingBottom: 16, gap: 0 };
/** The margin that rows have. */
const MESSAGE = { paddingHorizontal: 16, paddingTop: 8 };
