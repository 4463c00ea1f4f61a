import { View } from "react-native";
import { useSelector } from "react-redux";
import { useDimensions } from "../../components";
import { BottomActionButton } from "../../components/BottomActionButton";
import { t } from "../../core/translator";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { InputArea } from "./inputs/InputArea";
import { selectActiveInputId, selectConfig, selectInputOrder } from "./state/atPrintTime";
import { StaticInputItem } from "./state/inputs";

interface Props {
  /** A print has left nothing to do here. */
  readonly onComplete: () => void;
}

/** Without a control of their own below the list. */
const CHOSEN_IN_THEIR_ROW: readonly (string | undefined)[] = [
  StaticInputItem.Printer,
  StaticInputItem.Product,
  undefined,
];

/** Where the active input is answered, and the way to the labels. */
export const AtPrintTimeActions = ({ onComplete }: Props) => {
  const { handleNext, handlePrint, isPrinting } = useAtPrintTime();
  const { height } = useDimensions();
  const { autoPrint, quantity } = useSelector(selectConfig);
  const activeId = useSelector(selectActiveInputId);
  const isLast = useSelector(selectInputOrder).at(-1) === activeId;
  const goOn = () => handleNext(onComplete);
  return (
    <View>
      {!CHOSEN_IN_THEIR_ROW.includes(activeId) && (
        <View style={{ height: Math.min(MOST_HEIGHT, height * SHARE_OF_SCREEN) }}>
          <InputArea activateNextField={goOn} />
        </View>
      )}
      {autoPrint && !isLast ? (
        <BottomActionButton buttonText={t("Press to continue")} onPress={() => handleNext()} />
      ) : (
        <BottomActionButton
          buttonText={t("Print")}
          accessibilityLabel={t("Print")}
          loading={isPrinting}
          disabled={!(Number(quantity) > 0)}
          onPress={() => void handlePrint(onComplete)}
        />
      )}
    </View>
  );
};

const MOST_HEIGHT = 320;
const SHARE_OF_SCREEN = 0.42;
