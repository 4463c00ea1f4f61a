import { t } from "../../core/translator";
import { EmptyState } from "../EmptyState";

export const NoMatch = () => <EmptyState caption={t("Nothing matches your search.")} />;
