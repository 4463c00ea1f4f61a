/*
 * Turns the text of a server refusal into a translated sentence for the user. The text is tested
 * against an ordered list of patterns to get a code, and the code picks the sentence. Text that
 * fits no pattern gets the general error.
 */
import { SUPPORT_NUMBER } from "../../../core/application/support";
import { t } from "../../../core/translator";

/**
 * Each code needs a sentence in getMessages, since its Record type doesn't compile without one.
 */
type LoraError = "LORA_ERROR_UNKNOWN" | "LORA_ALREADY_CONFIGURED" | "LORA_NOT_VALID" | "LORA_NO_PERMISSION";

/** Words of the server and what they mean. The first that fits counts. */
const REASONS: readonly (readonly [words: RegExp, code: LoraError])[] = [
  [/another company|already/i, "LORA_ALREADY_CONFIGURED"],
  [/valid/i, "LORA_NOT_VALID"],
  [/permission|unauthorized|must belong/i, "LORA_NO_PERMISSION"],
];

/**
 * A function and not a constant, so that t runs on each call and not once when the module loads.
 */
const getMessages = (): Readonly<Record<LoraError, string>> => ({
  LORA_ERROR_UNKNOWN: t("Sorry. An error has occurred."),
  LORA_ALREADY_CONFIGURED: t(
    "This gateway has already been configured for another company. Please contact Kevra customer service for additional help at %{supportNumber}.",
    { supportNumber: SUPPORT_NUMBER },
  ),
  LORA_NOT_VALID: t("This LoRa Node Id is not valid."),
  LORA_NO_PERMISSION: t("You do not have permission to add this gateway."),
});

/** Explains why the server refused a LoRaWAN gateway. */
export const explainLoraRefusal = (message: string): string =>
  getMessages()[REASONS.find(([words]) => words.test(message))?.[1] ?? "LORA_ERROR_UNKNOWN"];
