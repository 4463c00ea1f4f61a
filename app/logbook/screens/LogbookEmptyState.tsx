import { Button, EmptyState, usePromisePortal } from "../../components";
import { t } from "../../core/translator";
import { LogbookFilterDrawer } from "./LogbookFilterDrawer";

/** Shown when no entry matches the filter. */
export const LogbookEmptyState = ({ searchString }: { readonly searchString: string }) => {
  const { showPortal } = usePromisePortal();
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
      caption={t("There's no entries matching the selected filters.")}
    >
      <Button onPress={() => showPortal(LogbookFilterDrawer)}>{t("Adjust Filter")}</Button>
    </EmptyState>
  );
};
