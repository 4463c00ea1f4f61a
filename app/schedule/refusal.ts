import { t } from "../core/translator";

/** What the server has said against a request, such as that somebody else was first; `unknown` where it has said nothing. */
export const getRefusalOr =
  (unknown: string) =>
  ({ message }: Error): string =>
    message === t("Server error") ? unknown : message;
