import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** Shown when a search finds nothing. */
export const SearchEmptyState = () => (
  <EmptyState
    header={t("No matches found.")}
    caption={t("Check for typos or search using different keywords.")}
  />
);
