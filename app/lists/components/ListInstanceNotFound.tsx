import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** A path can lead to a list or a work order that is not there. */
export const ListInstanceNotFound = () => (
  <EmptyState icon="clipboard-text-outline" header={t("Sorry, record not found.")} />
);
