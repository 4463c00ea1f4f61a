/*
 * Passes the column of list categories and a title to ModuleStart.
 */
import { t } from "../../../core/translator";
import { ModuleStart } from "../../components/ModuleStart";
import { ListCategoryColumn } from "./ListCategoryColumn";

export const ModuleSelection = () => <ModuleStart title={t("Lists")} column={<ListCategoryColumn />} />;
