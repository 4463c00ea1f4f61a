import { t } from "../core/translator";

/** What is wrong with a reason, or nothing. */
export const validateReason = (reason = ""): string => (reason === "" ? t("* Required") : "");
