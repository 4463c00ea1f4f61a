import { Badge } from "../../../components/Badge";
import { t } from "../../../core/translator";

interface Props {
  readonly alertType: string | null | undefined;
}

export const SeverityBadge = ({ alertType }: Props) =>
  alertType === "ALERT" ? (
    <Badge type="secondary" color="red" label={t("Critical")} />
  ) : (
    <Badge type="secondary" color="yellow" label={t("Warning")} />
  );
