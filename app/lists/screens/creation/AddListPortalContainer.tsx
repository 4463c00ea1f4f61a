import { t } from "../../../core/translator";
import { NotAvailableYet } from "../../components/NotAvailableYet";

export const AddListPortalContainer = () => <NotAvailableYet title={t("Add list")} />;
