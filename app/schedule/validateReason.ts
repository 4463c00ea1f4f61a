import { t } from "../core/translator";

/** The error for an empty reason, or an empty text. */
export const validateReason = (reason = ""): string => (reason === "" ? t("* Required") : "");
