/*
 * Picks the row for an input by its id and connects it to the Redux store. Item sends the fixed
 * ids and the product variables to rows of their own; another id needs an input in the store, and
 * LabelInput then chooses a row by its type. useRow tells a row whether it is active and lets it
 * become so, while useSetText stores a text. Typed text goes through onChangeText to
 * updateInputValue and comes back as the input's value; product variables go through
 * useProductVariable instead.
 */
import { useDispatch, useSelector } from "react-redux";
import { type DateTime, fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { ItemType } from "../../../rendering/document/ItemType";
import {
  selectActiveInputId,
  selectInput,
  selectNamesOf,
  selectPrintQuantity,
  setActiveInputId,
  updateInputValue,
} from "../state/atPrintTime";
import type { DurationDateFields } from "../state/durationDate";
import {
  type AtPrintTimeInput,
  type ChosenOption,
  isProductVariable,
  StaticInputItem,
} from "../state/inputs";
import { AtPrintTimeTextInput } from "./AtPrintTimeTextInput";
import { QUANTITY_LENGTH } from "./InputArea";
import { InputChip } from "./InputChip";
import { InputField } from "./InputField";
import { PrinterInput } from "./PrinterInput";
import { ProductInput } from "./ProductInput";
import { SelectInput } from "./SelectInput";
import { useProductVariable } from "./useProductVariable";
import { ValueField } from "./ValueField";
import { WeightInputType } from "./WeightInputType";

interface Props {
  /** The id of the input. */
  readonly item: string;
}

/** The row of one input. */
export const Item = ({ item }: Props) => {
  // Read before the returns below, because React needs the same hooks in each render, whichever
  // row is chosen.
  const input = useSelector(selectInput(item));
  if (item === StaticInputItem.Product) return <ProductInput />;
  if (item === StaticInputItem.Printer) return <PrinterInput />;
  if (item === StaticInputItem.Quantity) return <QuantityInput />;
  if (isProductVariable(item)) return <ProductVariableInput item={item} />;
  // An id without an input in the store, or an input with an empty label, gets no row.
  return input?.label ? <LabelInput input={input} /> : null;
};

/** What all rows need: whether the input is the active one, how to make it that, and for which labels it holds. */
const useRow = (id: string) => {
  const dispatch = useDispatch();
  const isActive = useSelector(selectActiveInputId) === id;
  const names = useSelector(selectNamesOf(id));
  return { isActive, setActive: () => void dispatch(setActiveInputId(id)), names };
};

/**
 * Gives a function that stores a text as the value of one input. The action also takes an updater,
 * but rows here pass plain text.
 */
const useSetText = (itemId: string) => {
  const dispatch = useDispatch();
  return (valueOrUpdater: string) => void dispatch(updateInputValue({ itemId, valueOrUpdater }));
};

const QuantityInput = () => {
  // The store holds the quantity apart from the label's inputs, so it has its own selector, and
  // String makes it text for the field.
  const quantity = useSelector(selectPrintQuantity);
  const setText = useSetText(StaticInputItem.Quantity);
  return (
    <AtPrintTimeTextInput
      {...useRow(StaticInputItem.Quantity)}
      label={t("Quantity")}
      placeholder="1"
      isNumber
      selectTextOnFocus
      value={String(quantity)}
      // Cut to its first digits, a pasted number would be another one.
      onChangeText={(text) => text.trim().length <= QUANTITY_LENGTH && setText(text)}
    />
  );
};

const ProductVariableInput = ({ item }: Props) => {
  // The value is undefined where no single product states it. The field then gets an empty text.
  const { key, value = "", setValue } = useProductVariable(item);
  return (
    <AtPrintTimeTextInput {...useRow(item)} multiline label={key} value={value} onChangeText={setValue} />
  );
};

/**
 * What the chip says for a multiple choice. No option gives the invitation to select, one option
 * gives its name, or its value if the name is empty, and three options give "3 selected".
 */
const describeOptions = (options: readonly ChosenOption[]): string => {
  const [first] = options;
  if (!first) return t("Select");
  return options.length === 1 ? first.name || first.value : t("%{count} selected", { count: options.length });
};

const LabelInput = ({ input }: { readonly input: AtPrintTimeInput }) => {
  // The row's props are gathered once, before the switch, so that no hook depends on the input's
  // type.
  const row = { ...useRow(input.id), label: input.label };
  const setText = useSetText(input.id);
  switch (input.type) {
    case ItemType.TextInput:
      return <AtPrintTimeTextInput {...row} multiline value={input.value as string} onChangeText={setText} />;
    case ItemType.WeightInput:
    case ItemType.NetWeightInput:
      return <WeightInputType {...row} input={input} setText={setText} />;
    case ItemType.NumberInput:
      return <AtPrintTimeTextInput {...row} isNumber value={input.value as string} onChangeText={setText} />;
    case ItemType.MultiSelectInput: {
      // The value's type depends on the input's type, so each case casts it: here it is a list of
      // options, for text and numbers a string.
      const options = input.value as readonly ChosenOption[];
      return (
        <InputField {...row} isStop={false}>
          <InputChip
            text={describeOptions(options)}
            accessibilityLabel={`${input.label}: ${describeOptions(options)}`}
            isActive={row.isActive}
            hasValue={options.length > 0}
            onPress={row.setActive}
          />
        </InputField>
      );
    }
    // The menu is empty, since templates name no options for this kind.
    case ItemType.SelectInput:
      return (
        <SelectInput
          label={input.label}
          options={[]}
          selected={{ name: input.value as string }}
          onSelect={({ name }) => setText(name)}
        />
      );
    case ItemType.DateTimeInput:
      return <ValueField {...row} value={inTextLanguage(input.value as DateTime).format("lll")} />;
    // The value is a record of several fields. The row shows its current day, which is held in
    // seconds and must become a date before it can be formatted.
    case ItemType.DurationDate: {
      const { current } = input.value as DurationDateFields;
      return <ValueField {...row} value={inTextLanguage(fromSeconds(current)).format("ll")} />;
    }
    // Types without a case above show no row.
    default:
      return null;
  }
};
