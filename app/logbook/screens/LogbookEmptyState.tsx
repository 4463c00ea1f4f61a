/*
 * Explains an empty list. A search in force decides the text before the filters do, and the button
 * that opens the filter drawer belongs to the case without a search.
 */
import { useSelector } from "react-redux";
import { Button, EmptyState, usePromisePortal } from "../../components";
import { t } from "../../core/translator";
import { selectIsLogbookFiltered } from "../state/logbook";
import { LogbookFilterDrawer } from "./LogbookFilterDrawer";

/** Shown when there is no entry, or none that matches the filter. */
export const LogbookEmptyState = ({ searchString }: { readonly searchString: string }) => {
  const { showPortal } = usePromisePortal();
  const isFiltered = useSelector(selectIsLogbookFiltered);
  // With a search such as "pump" this branch wins even while filters are set too. The hooks stand
  // above it because React needs them to run in the same order on each render.
  if (searchString !== "")
    return (
      <EmptyState
        header={t("No matches found")}
        caption={t("There are no entries found matching your search.")}
      />
    );
  return (
    <EmptyState
      header={t("No entries to display")}
      caption={isFiltered ? t("There's no entries matching the selected filters.") : undefined}
    >
      <Button onPress={() => showPortal(LogbookFilterDrawer)}>{t("Adjust Filter")}</Button>
    </EmptyState>
  );
};
