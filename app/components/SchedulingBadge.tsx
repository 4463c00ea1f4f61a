import { t } from "../core/translator";
import { Badge } from "./Badge";

export type BadgeDefaultType = "FIRST_PERSON" | "LOWEST_COST";

/** What speaks for a candidate for an open shift. */
export const SchedulingBadge = ({ type }: { readonly type: BadgeDefaultType }) =>
  type === "FIRST_PERSON" ? (
    <Badge color="blue" label={t("1st person")} />
  ) : (
    <Badge color="green" label={t("Lowest cost")} />
  );
