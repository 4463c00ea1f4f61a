import { useSelector } from "react-redux";
import { BottomActionButton } from "../../components/BottomActionButton";
import { focusById } from "../../components/focus";
import { t } from "../../core/translator";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { MARKED_FIELD } from "./inputs/AtPrintTimeTextInput";
import { selectPrintQuantity } from "./state/atPrintTime";

interface Props {
  /** Called when a print has left nothing to do here. */
  readonly onComplete?: () => void;
}

export const PrintButton = ({ onComplete }: Props) => {
  const { handlePrint, isPrinting } = useAtPrintTime();
  const quantity = useSelector(selectPrintQuantity);
  const print = async () => {
    await handlePrint(onComplete);
    // Where the flow is still open, people go on typing, such as to correct what was refused.
    focusById(MARKED_FIELD);
  };
  return (
    <BottomActionButton
      buttonText={t("Print")}
      accessibilityLabel={t("Print")}
      loading={isPrinting}
      disabled={Number(quantity) === 0}
      onPress={() => void print()}
    />
  );
};
