import { Button, EmptyState, usePromisePortal } from "../../../components";
import { TechnicalDetailsModal } from "../../../components/TechnicalDetailsModal";
import { t } from "../../../core/translator";

interface Props {
  /** The text of the failure. */
  readonly error: string;
  readonly retry: () => void;
}

/** Stands where lists could not be read. */
export const TroubleShootingState = ({ error, retry }: Props) => {
  const { showPortal } = usePromisePortal();
  return (
    <EmptyState
      icon="alert-circle-outline"
      header={t("Something went wrong")}
      caption={t(
        "Kevra keeps track of these errors, but feel free to contact us if reloading the data doesn't fix the issue",
      )}
    >
      <Button size="large" onPress={retry}>
        {t("Reload data")}
      </Button>
      <Button asLink onPress={() => showPortal(TechnicalDetailsModal, { message: error })}>
        {t("View details")}
      </Button>
    </EmptyState>
  );
};
