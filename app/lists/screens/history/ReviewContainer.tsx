import { useSelector } from "react-redux";
import { useAtSignOut } from "../../../auth/components/useAtSignOut";
import { IconButton, usePromisePortal } from "../../../components";
import { Page } from "../../../components/Page";
import { useDimensions } from "../../../components/theme";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { getFullName } from "../../../core/text/names";
import { getAbbreviatedDelimitedList } from "../../../core/text/text";
import { t } from "../../../core/translator";
import { DEFAULT_HISTORY_FILTERS } from "../../../items/navigation/historyFilters";
import {
  injectAdditionalParams,
  LIST_HISTORY,
  LIST_MAIN,
  LIST_REVIEW_BY_GROUP,
} from "../../../items/navigation/paths";
import { MODES } from "../../../listEngine/constants";
import { useEmployees } from "../../../people/EmployeesContext";
import { type RouteEntry, Routes, useHistory } from "../../../router";
import { LISTS_ROOT } from "../../../router/paths";
import { selectIsListSelected } from "../../state/routeSelectors";
import { DayGroups } from "./DayGroups";
import { ListFiltersDrawer } from "./filters/ListFiltersDrawer";
import { ReviewedLists } from "./ReviewedLists";
import { TemplateGroups } from "./TemplateGroups";
import { useHistoryRoute } from "./useHistoryRoute";

const ROUTES: readonly RouteEntry[] = [
  { path: LIST_REVIEW_BY_GROUP.DAY, component: DayGroups },
  { path: LIST_REVIEW_BY_GROUP.LIST, component: TemplateGroups },
  { path: LIST_HISTORY, component: ReviewedLists },
];

/** Names whose lists they are, as these leave out most of what people have done: nearly all lists are for everybody. */
const useTitle = (): string => {
  const { personIds } = useHistoryRoute().route;
  const names = useEmployees()
    ?.filter(({ id }) => personIds.includes(id))
    .map(getFullName);
  return names?.length
    ? t("Assigned lists: %{people}", { people: getAbbreviatedDelimitedList(names, 2) })
    : t("History");
};

/**
 * The lists of past days. All filters stand in the route, so that going back restores them. At a sign-out the next person
 * finds the lists to be done, since these would be locked.
 */
export const ReviewContainer = () => {
  const history = useHistory();
  useAtSignOut(() => history.replace(LISTS_ROOT));
  const { isMobile } = useDimensions();
  const isListSelected = useSelector(selectIsListSelected);
  const { isSignedIn } = useHistoryRoute();
  // On a phone an open list has its own way back, but without a sign-in it isn't shown.
  const isListAlone = isMobile && isListSelected && isSignedIn;
  return (
    <Page
      title={useTitle()}
      parent={LIST_MAIN}
      hasBar={!isListAlone}
      hasSteps
      scrolls={false}
      actions={
        <>
          {isMobile && <GraphToggle />}
          <FilterToggle />
        </>
      }
    >
      <Routes routes={ROUTES} />
    </Page>
  );
};

/** Phones show either the column or the summary of how the lists were done. */
const GraphToggle = () => {
  const history = useHistory();
  const { graphViewOpen } = useHistoryRoute().route;
  const toggle = () => {
    const { pathname: path, search } = history.location;
    const queryParams = { graphViewOpen: !graphViewOpen };
    history.push(injectAdditionalParams({ path, search, mode: MODES.REVIEW, queryParams }));
  };
  return (
    <IconButton
      iconName={graphViewOpen ? "format-list-bulleted" : "chart-donut"}
      accessibilityLabel={graphViewOpen ? t("Show the lists") : t("Show the summary")}
      onPress={toggle}
    />
  );
};

/** The filters that leave out lists. */
const NARROWING = ["personIds", "listTemplates", "status", "display", "dateRange"] as const;

const FilterToggle = () => {
  const { showPortal } = usePromisePortal();
  const { route } = useHistoryRoute();
  return (
    <IconButton
      iconName="filter-variant"
      accessibilityLabel={t("Filter")}
      activated={NARROWING.some((key) => !isDeepEqual(route[key], DEFAULT_HISTORY_FILTERS[key]))}
      onPress={() => showPortal(ListFiltersDrawer)}
    />
  );
};
