/*
 * Provides rows that show a choice and open a drawer in which to change it. A row passes its
 * title, value and `onChange` through the portal to a picker, which keeps its own copy of the
 * value and reports changes to the caller as they are made. The pickers share `Frame` for the
 * drawer, and those with a text field share `ClearableInput`. Closing a drawer therefore has
 * nothing left to save or undo.
 */
import { type ComponentType, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, type TextInputInstance } from "react-native";
import {
  IconButton,
  ListItem,
  type PopupProps,
  TextInput,
  type TextInputProps,
  usePromisePortal,
} from "../../components";
import { Drawer } from "../../components/Drawer";
import { SingleSelectRadioButtons } from "../../components/RadioButtons";
import { DateTimePicker } from "../../components/time/DateTimePicker";
import { isCount, keepNumeric } from "../../core/numbers/numberText";
import type { DateTime } from "../../core/time";
import { t } from "../../core/translator";

// Pickers for a label that is made on the device. Each takes over a choice at once, however it is closed then.

interface PickerProps<Value> extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  readonly value: Value;
  readonly onChange: (value: Value) => void;
}

/**
 * Leaves out the popup's own props, because a row can't know them: they concern the picker once it
 * is open in the portal.
 */
type RowProps<Picker> = Omit<Picker, keyof PopupProps> & {
  readonly picker: ComponentType<Picker>;
  /** The choice in words. */
  readonly description?: string;
};

/** A row that shows a choice, and opens its picker. */
export const PickerRow = <Picker extends { readonly title: string }>({
  picker,
  description,
  ...choice
}: RowProps<Picker>) => {
  // What remains in `choice` goes to the picker as its props. The casts are needed because
  // TypeScript can't work out that the generic rest object still has a `title`.
  const { showPortal } = usePromisePortal();
  return (
    <ListItem
      title={(choice as unknown as Picker).title}
      description={description}
      onPress={() => showPortal(picker as ComponentType<object>, choice)}
    />
  );
};

interface FrameProps extends Pick<PickerProps<unknown>, "title" | "open" | "requestClose" | "cancel"> {
  readonly scrolls?: boolean;
  readonly children: ReactNode;
}

/**
 * The arrow in the header asks to close, while the drawer's own closing cancels. Neither takes
 * back a choice, as `onChange` has run by then. Without `scrolls`, the children stand directly in
 * the drawer instead of in `Drawer.Content`.
 */
const Frame = ({ title, open, requestClose, cancel, scrolls = true, children }: FrameProps) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.Header title={title} closeIcon="arrow-left" onClose={requestClose} />
    {scrolls ? <Drawer.Content>{children}</Drawer.Content> : children}
  </Drawer>
);

/**
 * `useState` reads `value` only when the picker mounts, so a later value from the caller doesn't
 * replace what is shown. `choose` updates both sides, which keeps the open picker and its caller
 * in step.
 */
const useChoice = <Value,>({ value, onChange }: PickerProps<Value>) => {
  const [choice, setChoice] = useState(value);
  const choose = (next: Value) => {
    setChoice(next);
    onChange(next);
  };
  return [choice, choose] as const;
};

interface OptionPickerProps<Value extends string> extends PickerProps<Value> {
  readonly options: readonly { readonly label: string; readonly value: Value }[];
}

const OptionPicker = <Value extends string>({ options, ...props }: OptionPickerProps<Value>) => {
  const [choice, choose] = useChoice(props);
  return (
    <Frame {...props} scrolls={false}>
      <SingleSelectRadioButtons
        accessibilityLabel={props.title}
        data={options}
        value={choice}
        onValueChange={choose}
      />
    </Frame>
  );
};

/**
 * The description is the label of the chosen option, or missing if the value is not among the
 * options.
 */
export const OptionRow = <Value extends string>(choice: Omit<OptionPickerProps<Value>, keyof PopupProps>) => (
  <PickerRow
    {...choice}
    picker={OptionPicker<Value>}
    description={choice.options.find(({ value }) => value === choice.value)?.label}
  />
);

const MOST_DIGITS = 3;

/** Takes an empty field for 0. What is no whole number changes nothing. */
const QuantityPicker = (props: PickerProps<number>) => {
  // The text is kept apart from the number, so that the field can show an entry that is not a
  // count, with an error, while the caller keeps the last valid quantity.
  const { value, onChange, title } = props;
  const [text, setText] = useState(String(value));
  // A fourth digit is refused before any state changes: after 123, typing 1234 leaves 123 in
  // place. The clear button also comes through here and enters 1, so clearing never leaves a
  // quantity of 0.
  const change = (typed: string) => {
    const entered = keepNumeric(typed);
    if (entered.trim().length > MOST_DIGITS) return;
    setText(entered);
    if (isCount(entered)) onChange(Number(entered));
  };
  return (
    <Frame {...props}>
      <ClearableInput
        label={title}
        value={text}
        error={isCount(text) ? undefined : t("Whole numbers only")}
        onChangeText={change}
        onSubmitEditing={props.requestClose}
        inputMode="numeric"
        selectTextOnFocus
        clear={() => change("1")}
      />
    </Frame>
  );
};

/** Chooses the number of labels. */
export const QuantityRow = (choice: Pick<PickerProps<number>, "value" | "onChange">) => (
  <PickerRow {...choice} picker={QuantityPicker} title={t("Quantity")} description={String(choice.value)} />
);

/**
 * Passes on the text at every keystroke, and an empty one when it is cleared.
 */
export const TextPicker = (props: PickerProps<string>) => {
  const [text, setText] = useChoice(props);
  return (
    <Frame {...props}>
      <ClearableInput
        label={props.title}
        value={text}
        onChangeText={setText}
        multiline
        autoCorrect={false}
        style={styles.text}
        clear={() => setText("")}
      />
    </Frame>
  );
};

export const DatePicker = (props: PickerProps<DateTime>) => {
  const [date, setDate] = useChoice(props);
  return (
    <Frame {...props}>
      <DateTimePicker mode="datetime" date={date} onDateChange={setDate} />
    </Frame>
  );
};

/** The only field of a picker, in which people type at once, also after they have cleared it. */
const ClearableInput = ({ clear, ...field }: TextInputProps & { readonly clear: () => void }) => {
  const input = useRef<TextInputInstance>(null);
  // The empty dependency list makes this run once, after the field is mounted and the ref is set.
  // Later renders don't pull the focus back.
  useLayoutEffect(() => input.current?.focus(), []);
  // Pressing the button can take the focus from the field, so it is given back after clearing and
  // typing can go on.
  const startAnew = () => {
    clear();
    input.current?.focus();
  };
  return (
    <TextInput
      {...field}
      ref={input}
      disableFullscreenUI
      right={
        <IconButton iconName="close-circle-outline" accessibilityLabel={t("Clear")} onPress={startAnew} />
      }
    />
  );
};

const styles = StyleSheet.create({ text: { minHeight: 120 } });
