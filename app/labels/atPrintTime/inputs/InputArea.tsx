/*
 * Picks the control that fits the active input and connects it to the store. Product variables
 * come first, as they are known by their id and have their own hook for the value. Other inputs go
 * through `InputControl`, where all controls write through one `setValue` that dispatches
 * `updateInputValue`.
 */
import { useDispatch, useSelector } from "react-redux";
import { useStable } from "../../../components/useStable";
import type { DateTime } from "../../../core/time";
import { ItemType } from "../../../rendering/document/ItemType";
import { AtPrintKeyboard } from "../keyboard/AtPrintKeyboard";
import { AtPrintNumPad } from "../keyboard/AtPrintNumPad";
import type { SetText } from "../keyboard/SetText";
import { WeightScaleEntry } from "../scale/WeightScaleEntry";
import { selectActiveInput, selectActiveInputId, updateInputValue } from "../state/atPrintTime";
import type { DurationDateFields } from "../state/durationDate";
import {
  type AtPrintTimeInput,
  type ChosenOption,
  isProductVariable,
  StaticInputItem,
  type ValueOrUpdater,
} from "../state/inputs";
import { AtPrintDateInput } from "./AtPrintDateInput";
import { AtPrintDurationDateInput } from "./AtPrintDurationDateInput";
import { AtPrintMultiSelect } from "./AtPrintMultiSelect";
import { useProductVariable } from "./useProductVariable";

interface Props {
  readonly activateNextField: () => void;
}

/** The most digits. Whoever needs more copies prints twice. */
export const QUANTITY_LENGTH = 3;

/**
 * Some inputs hold lists, dates or nothing at all. The keys then start from an empty text.
 */
const toText = (value: unknown): string => (typeof value === "string" ? value : "");

/** The control for the active input. */
export const InputArea = ({ activateNextField }: Props) => {
  const id = useSelector(selectActiveInputId) ?? "";
  const input = useSelector(selectActiveInput);
  // The id decides here, before `input` is looked at. The `key` gives each variable a new
  // keyboard, so that the capitals of the last one don't carry over.
  if (isProductVariable(id))
    return <VariableKeyboard key={id} id={id} activateNextField={activateNextField} />;
  return input && <InputControl input={input} activateNextField={activateNextField} />;
};

const VariableKeyboard = ({ id, activateNextField }: Props & { readonly id: string }) => {
  // Capitals are on at first if nothing has been entered yet.
  const { value, setValue } = useProductVariable(id);
  return (
    <AtPrintKeyboard activateNextField={activateNextField} setValue={setValue} defaultCapsOn={value === ""} />
  );
};

const InputControl = ({ input, activateNextField }: Props & { readonly input: AtPrintTimeInput }) => {
  const dispatch = useDispatch();
  // Passes an updater function on without calling it here, so a key press isn't tied to the value
  // of the last redraw.
  const setValue = useStable((valueOrUpdater: ValueOrUpdater) => {
    dispatch(updateInputValue({ itemId: input.id, valueOrUpdater }));
  });
  // The keys send either a finished text or a function of the present text. The function is
  // wrapped, since the stored value may be something other than text.
  const setText: SetText = useStable((text) =>
    setValue(typeof text === "function" ? (current) => text(toText(current)) : text),
  );
  const keys = { activateNextField, setValue: setText };
  // The `key` keeps two inputs of one kind from sharing what their control remembers. All numbers are typed on the same keys, so
  // that none is lost under a fast finger.
  const { id } = input;
  switch (input.type) {
    case StaticInputItem.Quantity:
      // Copies are whole numbers of at most three digits, so 999 is the highest.
      return <AtPrintNumPad {...keys} allowDecimal={false} maxLength={QUANTITY_LENGTH} />;
    case ItemType.TextInput:
      return <AtPrintKeyboard key={id} {...keys} defaultCapsOn={input.value === ""} />;
    // Answered in its row, so the keyboard has nothing to do.
    case ItemType.SelectInput:
      return <AtPrintKeyboard key={id} {...keys} disabled />;
    case ItemType.WeightInput:
    case ItemType.NetWeightInput:
      // Without a scale configuration, or with the scale turned off, the weight is typed like any
      // other number.
      return input.weightScaleConfig?.useScale ? <WeightScaleEntry {...keys} /> : <AtPrintNumPad {...keys} />;
    case ItemType.NumberInput:
      return <AtPrintNumPad {...keys} />;
    // From here on the value isn't text, so these controls get `setValue` itself and not the text
    // version in `keys`. The input's type decides which shape its value is cast to, so a new case
    // must match what its input holds.
    case ItemType.MultiSelectInput:
      return (
        <AtPrintMultiSelect
          key={id}
          inputData={input}
          value={input.value as readonly ChosenOption[]}
          setValue={setValue}
        />
      );
    case ItemType.DateTimeInput:
      return <AtPrintDateInput key={id} value={input.value as DateTime} setValue={setValue} />;
    case ItemType.DurationDate:
      return (
        <AtPrintDurationDateInput key={id} value={input.value as DurationDateFields} setValue={setValue} />
      );
    // An input of another type leaves the area empty.
    default:
      return null;
  }
};
