import { t } from "../../../core/translator";
import { NotAvailableYet } from "../../components/NotAvailableYet";

export const ListInstanceConfiguration = () => <NotAvailableYet title={t("List settings")} />;
