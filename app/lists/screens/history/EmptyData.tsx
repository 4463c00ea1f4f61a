import { Button, EmptyState, usePromisePortal } from "../../../components";
import { t } from "../../../core/translator";
import { ListFiltersDrawer } from "./filters/ListFiltersDrawer";

/** Shown when no list matches the filters, and offers to change them. */
export const EmptyData = () => {
  const { showPortal } = usePromisePortal();
  return (
    <EmptyState
      img={EmptyState.IMAGES.box}
      header={t("Nothing to show")}
      caption={t("There's no data in the filter parameters you set.")}
    >
      <Button type="blue" onPress={() => showPortal(ListFiltersDrawer)}>
        {t("Adjust Filter")}
      </Button>
    </EmptyState>
  );
};
