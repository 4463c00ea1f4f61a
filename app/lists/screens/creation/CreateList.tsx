import { t } from "../../../core/translator";
import { NotAvailableYet } from "../../components/NotAvailableYet";

export const CreateList = () => <NotAvailableYet title={t("Create list")} />;
