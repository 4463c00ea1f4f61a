/*
 * Fills the place of a screen that has nothing to show yet.
 */
import { EmptyState } from "../../components";
import { t } from "../../core/translator";

export const NotAvailableYet = () => <EmptyState icon="calendar" header={t("Not available yet.")} />;
