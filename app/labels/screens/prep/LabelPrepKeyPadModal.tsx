/*
 * Provides the two dialogs with number keys, one for the count of a product and one for the sales.
 * Both limit the size of the number through `hasAtMost` and hand the result to `onSave`; closing
 * after a save is left to the caller.
 */
import { useState } from "react";
import { View } from "react-native";
import { Checkbox } from "../../../components";
import { confirm } from "../../../components/confirm";
import { DialogBox } from "../../../components/DialogBox";
import { KEEPS_FOCUS } from "../../../components/focus";
import { NumberPad } from "../../../components/NumberPad";
import { t } from "../../../core/translator";

const MAX_ON_HAND_DIGITS = 7;
const MAX_SALES_DIGITS = 9;

/**
 * Limits the size and not the decimals: for 7 digits, 9999999 passes and 10000000 doesn't.
 */
const hasAtMost = (digits: number) => (value: number) => value < 10 ** digits;

interface OnHandProps {
  readonly name: string;
  /** There is another product to count. */
  readonly hasNext: boolean;
  readonly onSave: (unitsOnHand: number) => void;
  readonly onClose: () => void;
}

/**
 * Only the button text and `leadsOn` depend on whether another product follows; which one it is
 * remains the caller's concern.
 */
export const OnHandKeyPad = ({ name, hasNext, onSave, onClose }: OnHandProps) => (
  <DialogBox title={t("On hand: {{name}}", { name })} close={onClose}>
    <NumberPad
      takesFocus
      leadsOn={hasNext}
      primaryActionButtonText={hasNext ? t("Next") : t("Save")}
      onPrimaryActionButtonPress={onSave}
      validator={hasAtMost(MAX_ON_HAND_DIGITS)}
    />
  </DialogBox>
);

interface SalesProps {
  readonly onSave: (salesRevenue: number, updateAll: boolean) => void;
  readonly onClose: () => void;
}

/** Asks for the expected sales. They can be used for all prep lists, after a question. */
export const SalesKeyPad = ({ onSave, onClose }: SalesProps) => {
  // Starts unticked each time the pad opens, so a choice for all lists isn't carried over.
  const [isForAll, setIsForAll] = useState(false);
  const saveForAll = async (value: number) => {
    const isWanted = await confirm({
      title: t("Set for all prep lists"),
      text: t("Are you sure you would like to set this for all prep lists? This change cannot be undone."),
      cancelText: t("CANCEL"),
      confirmText: t("YES, SET FOR ALL"),
    });
    // After a refusal nothing is saved and the pad stays open, so the number can still be saved
    // for this list alone.
    if (isWanted) onSave(value, true);
  };
  return (
    <DialogBox title={t("Sales")} close={onClose}>
      <View {...KEEPS_FOCUS}>
        <Checkbox label={t("Set for all prep lists")} value={isForAll} onValueChange={setIsForAll} />
      </View>
      <NumberPad
        takesFocus
        primaryActionButtonText={t("Save")}
        onPrimaryActionButtonPress={(value) => (isForAll ? void saveForAll(value) : onSave(value, false))}
        validator={hasAtMost(MAX_SALES_DIGITS)}
      />
    </DialogBox>
  );
};
