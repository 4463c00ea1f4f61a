/*
 * Stands in for lists that failed to load, with a button that runs the caller's retry and a link
 * to the technical details. The error text is not on the page itself: it goes to a modal when the
 * link is pressed.
 */
import { Button, EmptyState, usePromisePortal } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";
import { t } from "../../../core/translator";

interface Props {
  /** The message of the error. */
  readonly error: string;
  readonly retry: () => void;
}

/** Shown when lists could not be read. */
export const TroubleShootingState = ({ error, retry }: Props) => {
  const { showPortal } = usePromisePortal();
  const showDetails = async () => {
    // The modal's module is fetched only on a press, so this step can fail by itself. openOrTell
    // is therefore given the function and not a finished result.
    const { TechnicalDetailsModal } = await import("../../../components/TechnicalDetailsModal");
    showPortal(TechnicalDetailsModal, { message: error });
  };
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
      <Button asLink onPress={() => void openOrTell(showDetails)}>
        {t("View details")}
      </Button>
    </EmptyState>
  );
};
