/*
 * Gives the translated text shown where the test can't run.
 */
import { t } from "../../core/translator";

export const getBrowserNote = (): string =>
  t(
    "Browsers have no way to other devices in your network. Open Kevra on two phones or tablets with Android or iOS instead.",
  );
