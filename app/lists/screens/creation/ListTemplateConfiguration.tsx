import { t } from "../../../core/translator";
import { NotAvailableYet } from "../../components/NotAvailableYet";

export const ListTemplateConfiguration = () => <NotAvailableYet title={t("List settings")} />;
