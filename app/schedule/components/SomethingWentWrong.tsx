import { Button, EmptyState } from "../../components";
import type { IconName } from "../../components/icon/Icon";
import { t } from "../../core/translator";

interface Props {
  readonly header?: string;
  readonly caption?: string;
  readonly showIcon?: boolean;
  readonly icon?: IconName;
  readonly retry?: () => void;
}

/** Shown where the schedule has nothing to show, or could not be read. */
export const SomethingWentWrong = ({
  header = t("Something went wrong."),
  caption = t("Unable to load the schedule."),
  showIcon = true,
  icon = "alert-circle-outline",
  retry,
}: Props) => (
  <EmptyState icon={showIcon ? icon : undefined} header={header} caption={caption}>
    {retry && (
      <Button outlined icon="refresh" aria-label={t("Retry button")} onPress={retry}>
        {t("Try again")}
      </Button>
    )}
  </EmptyState>
);
