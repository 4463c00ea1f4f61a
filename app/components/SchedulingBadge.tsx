import { t } from "../core/translator";
import { Badge } from "./Badge";

export const BadgeDefaultTypes = { FIRST_PERSON: "FIRST_PERSON", LOWEST_COST: "LOWEST_COST" } as const;

/** A badge that says what speaks for somebody as a candidate for an open shift. */
export const SchedulingBadge = ({ type }: { readonly type: keyof typeof BadgeDefaultTypes }) =>
  type === BadgeDefaultTypes.FIRST_PERSON ? (
    <Badge color="blue" label={t("1st person")} />
  ) : (
    <Badge color="green" label={t("Lowest cost")} />
  );
