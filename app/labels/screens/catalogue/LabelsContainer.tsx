/*
 * Puts the labels screen together from the list of categories, the search text in the store and
 * the id in the URL. While there is a search text, its results replace the catalogue; otherwise
 * the id decides which category's grid stands beside the list. Choosing a category only changes
 * the URL, from which the selection is worked out again. An inactivity monitor beside either view
 * closes the search and goes back to the root.
 */
import { Fragment, useEffect } from "react";
import { useSelector } from "react-redux";
import { EmptyState, useDimensions, usePromisePortal, useTranslationListener } from "../../../components";
import { SideDrawerFrame } from "../../../components/SideDrawerFrame";
import { FLOW_CANCEL_STRATEGY, FlowMetrics, logLabels } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { useHistory, useLocation, useParams } from "../../../router";
import { LABELS_ROOT } from "../../../router/paths";
import { isFeatureEnabled, selectFeatureToggleEnabled } from "../../../state/featureToggles";
import { selectShowShouldFrequentlyPrinted } from "../../../state/settings/selectors";
import { closeAbandonedLabel } from "../../components/abandonedLabel";
import { selectSearchString } from "../../state/labels";
import { useCloseSearch } from "../CloseSearchContext";
import { InactivityMonitor } from "../InactivityMonitor";
import type { labelCategoriesQuery as Operation } from "./__generated__/labelCategoriesQuery.graphql";
import { Categories } from "./Categories";
import {
  getCategoryName,
  isUtilityCategory,
  type LabelCategory,
  labelCategoriesQuery,
  organizeLabelCategories,
} from "./labelCategories";
import { LabelsGrid } from "./LabelsGrid";
import { LockedLabels } from "./LockedLabels";
import { SearchResults } from "./SearchResults";

const selectAreUtilityLabelsHidden = selectFeatureToggleEnabled("MOBILE_LABELS_HIDE_UTILITY_LABELS");
const selectReturnsToStart = isFeatureEnabled(
  "MOBILE_LABELS_DISABLE_INACTIVITY_MONITOR",
  "MOBILE_LABELS_DISABLE_INACTIVITY_MONITOR_OVERRIDE",
);
const selectHasSearchSections = isFeatureEnabled(
  "MOBILE_LABELS_DISABLE_SEARCH_SECTIONS",
  "MOBILE_LABELS_DISABLE_SEARCH_SECTIONS_OVERRIDE",
);
/** The flow's state exists only while it is open. */
const selectIsAtPrintTimeOpen = (state: State): boolean => "atPrintTime" in state;

/** The categories, and beside them the labels of the chosen one. */
const LabelsContainer = () => {
  const query = useLiveQuery<Operation>(labelCategoriesQuery, { order: { name: "asc" } });
  // Until the query has data the list passed in is undefined, which comes back as an empty array.
  // QueryState therefore gets the categories only together with query.data, so that waiting
  // doesn't look like having no categories.
  const categories = organizeLabelCategories({
    categories: query.data?.labelCategories?.filter((category) => category != null),
    showFrequentlyPrinted: useSelector(selectShowShouldFrequentlyPrinted),
    showUtilityLabels: !useSelector(selectAreUtilityLabelsHidden),
  });
  // Trimmed, so that a text of mere spaces leaves the catalogue open.
  const search = useSelector(selectSearchString).trim();
  const isSearching = search !== "";
  // LabelsGrid stands here without a categoryId and reads the search text from the store itself,
  // as SearchResults does.
  const Found = useSelector(selectHasSearchSections) ? SearchResults : LabelsGrid;
  const language = useTranslationListener();
  return (
    <QueryState
      query={query}
      data={query.data && categories}
      empty={
        <EmptyState
          icon="sticker-alert-outline"
          header={t("No labels configured")}
          caption={t("Admins can set up Labels in the Kevra web portal.")}
        />
      }
    >
      {(shown) => (
        <>
          {isSearching ? (
            // Searches again in another language, in which our own labels have other names.
            <Fragment key={language}>
              <Found />
              <LockedLabels search={search} />
            </Fragment>
          ) : (
            <Catalogue categories={shown} />
          )}
          <ReturnToStart isSearching={isSearching} firstCategoryId={shown[0]?.id} />
        </>
      )}
    </QueryState>
  );
};

interface ReturnProps {
  readonly isSearching: boolean;
  readonly firstCategoryId?: string;
}

/**
 * Goes back to the first category when nobody has used the screen for a while, for the next person. What people have begun
 * in pop-ups stays, except a label.
 */
const ReturnToStart = ({ isSearching, firstCategoryId }: ReturnProps) => {
  const history = useHistory();
  const closeSearch = useCloseSearch();
  const { closeUntouched } = usePromisePortal();
  const { pathname } = useLocation();
  const returnsToStart = useSelector(selectReturnsToStart);
  const isAtPrintTimeOpen = useSelector(selectIsAtPrintTimeOpen);
  // The root and the first category count as the same place, since Catalogue goes from one to the
  // other by itself except on a phone. With a first category "a", both the root and root/a leave
  // the monitor off unless there is a search or the print flow is open.
  const isAtStart = pathname === LABELS_ROOT || pathname === `${LABELS_ROOT}/${firstCategoryId}`;
  return (
    <InactivityMonitor
      screenName={t("Labels")}
      enabled={returnsToStart && (isSearching || isAtPrintTimeOpen || !isAtStart)}
      onCountdownComplete={() => {
        closeAbandonedLabel();
        closeUntouched();
        // Changing the URL alone isn't enough: while a search text is left, LabelsContainer goes
        // on showing results instead of the catalogue.
        closeSearch();
        history.push(LABELS_ROOT);
      }}
    />
  );
};

const Catalogue = ({ categories }: { readonly categories: readonly LabelCategory[] }) => {
  const history = useHistory();
  const { isMobile } = useDimensions();
  const { id } = useParams();
  // An id that isn't among the shown categories gives undefined and is treated like no id at all.
  const selected = categories.find((category) => category.id === id);
  const [first] = categories;
  // On a phone the list of categories comes first, elsewhere the first category is open.
  useEffect(() => {
    // replace keeps the bare root out of the history; with push, going back would land there and
    // be sent forward again. The check of selected also prevents repeats, as first can be a new
    // object on each render.
    if (!selected && first && !isMobile) history.replace(`${LABELS_ROOT}/${first.id}`);
  }, [selected, first, isMobile, history]);

  const open = (category: LabelCategory) => {
    // Pressing the open category would add a second history entry and begin a flow that the grid,
    // already mounted with its data, wouldn't end.
    if (category.id === id) return;
    // The flow is ended by the LabelsGrid that opens, under the same name and with this
    // categoryId, so it has to begin before the URL changes.
    FlowMetrics.begin("open_label_category", ({ categoryId }) => categoryId === category.id, logLabels, {
      data: { categoryId: category.id },
      cancelStrategy: FLOW_CANCEL_STRATEGY.TAKE_LATEST,
      "%metric": null,
    });
    history.push(`${LABELS_ROOT}/${category.id}`);
  };
  return (
    <SideDrawerFrame
      drawer={<Categories categories={categories} selectedCategoryId={selected?.id} selectCategory={open} />}
      content={
        selected && (
          <LabelsGrid
            key={selected.id}
            categoryId={selected.id}
            isUtilityLabels={isUtilityCategory(selected)}
          />
        )
      }
      responsiveState={selected ? "SHOW_CONTENT" : "SHOW_DRAWER"}
      backButtonConfig={{
        text: selected ? getCategoryName(selected) : "",
        onPress: () => history.push(LABELS_ROOT),
      }}
    />
  );
};

export default LabelsContainer;
