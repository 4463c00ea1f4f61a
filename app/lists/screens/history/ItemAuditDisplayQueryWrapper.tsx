import { t } from "../../../core/translator";
import { NotAvailableYet } from "../../components/NotAvailableYet";

export const ItemAuditDisplayQueryWrapper = () => <NotAvailableYet title={t("Item history")} />;
