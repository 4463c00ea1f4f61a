/*
 * Draws the start screen of the module with the process categories as its column.
 */
import { t } from "../../core/translator";
import { ModuleStart } from "../../lists/components/ModuleStart";
import { ProcessCategoryColumn } from "./ProcessCategoryColumn";

export const ProcessMain = () => (
  <ModuleStart title={t("Time & Temperature")} column={<ProcessCategoryColumn />} />
);
