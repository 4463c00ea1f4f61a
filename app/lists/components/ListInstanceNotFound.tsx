import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** Shown when a path leads to a list or work order that is not there. */
export const ListInstanceNotFound = () => (
  <EmptyState icon="clipboard-text-outline" header={t("Sorry, record not found.")} />
);
