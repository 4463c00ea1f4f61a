import { useEffect, useRef } from "react";
import { StyleSheet, View, type ViewInstance } from "react-native";
import { useSelector } from "react-redux";
import { FOCUS_RING_INSIDE, layoutMetrics, useDimensions } from "../../components";
import { ItemType } from "../../rendering/document/ItemType";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { InputArea } from "./inputs/InputArea";
import { PrintButton } from "./PrintButton";
import { RefusalLine } from "./RefusalLine";
import { AutoPrintBottomActionButton } from "./scale/AutoPrintBottomActionButton";
import { selectActiveInput, selectActiveInputId, selectConfig } from "./state/atPrintTime";
import { StaticInputItem } from "./state/inputs";

interface Props {
  /** Called when a print has left nothing to do here. */
  readonly onComplete: () => void;
}

/** Inputs that are answered in their row, without a control below the list. */
const CHOSEN_IN_THEIR_ROW: readonly (string | undefined)[] = [
  StaticInputItem.Printer,
  StaticInputItem.Product,
  undefined,
];

/**
 * Inputs whose rows have no text field. With them the focus moves to the control below the list, for people with a
 * keyboard.
 */
const CHOSEN_BELOW: readonly (string | undefined)[] = [
  ItemType.MultiSelectInput,
  ItemType.DateTimeInput,
  ItemType.DurationDate,
];

/** The control for the active input, and the button to go on or print. */
export const AtPrintTimeActions = ({ onComplete }: Props) => {
  const { handleNext } = useAtPrintTime();
  const { height } = useDimensions();
  const { autoPrint } = useSelector(selectConfig);
  const activeId = useSelector(selectActiveInputId);
  const active = useSelector(selectActiveInput);
  const isChosenBelow = CHOSEN_BELOW.includes(active?.type);
  const area = useRef<ViewInstance>(null);
  useEffect(() => {
    if (isChosenBelow) area.current?.focus();
  }, [activeId, isChosenBelow]);
  const goOn = () => handleNext(onComplete);
  return (
    <View style={styles.actions}>
      <RefusalLine />
      {!CHOSEN_IN_THEIR_ROW.includes(activeId) && (
        <View
          ref={area}
          role="group"
          aria-label={active?.label || undefined}
          tabIndex={-1}
          style={[
            styles.area,
            active?.type === ItemType.MultiSelectInput
              ? { maxHeight: getRoomForOptions(height) }
              : { height: getAreaHeight(height) },
          ]}
        >
          <InputArea activateNextField={goOn} />
        </View>
      )}
      {autoPrint ? <AutoPrintBottomActionButton /> : <PrintButton onComplete={onComplete} />}
    </View>
  );
};

const MOST_HEIGHT = 320;
const SHARE_OF_SCREEN = 0.42;
/** Room for four rows of keys, with the lines between them. */
const LEAST_HEIGHT = 4 * (layoutMetrics.touchTarget + 1);

const getAreaHeight = (screenHeight: number): number =>
  Math.max(LEAST_HEIGHT, Math.min(MOST_HEIGHT, screenHeight * SHARE_OF_SCREEN));

/** Room for the bar above, two inputs and the button below. */
const BESIDE_OPTIONS = 280;

/** All options are in sight if there is room for them, as people take those that they see for all. */
const getRoomForOptions = (screenHeight: number): number =>
  Math.max(getAreaHeight(screenHeight), screenHeight - BESIDE_OPTIONS);

const styles = StyleSheet.create({
  actions: { flexShrink: 1 },
  area: { flexShrink: 1, ...FOCUS_RING_INSIDE },
});
