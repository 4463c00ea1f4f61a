import { type ComponentType, type ReactNode, useState } from "react";
import { StyleSheet } from "react-native";
import {
  focusAtOnce,
  IconButton,
  ListItem,
  type PopupProps,
  TextInput,
  usePromisePortal,
} from "../../components";
import { Drawer } from "../../components/Drawer";
import { SingleSelectRadioButtons } from "../../components/RadioButtons";
import { DateTimePicker } from "../../components/time/DateTimePicker";
import type { DateTime } from "../../core/time";
import { t } from "../../core/translator";

// What is chosen for a label that is made on the device. Each keeps the choice however it is left.

interface PickerProps<Value> extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  readonly value: Value;
  readonly onChange: (value: Value) => void;
}

type RowProps<Picker> = Omit<Picker, keyof PopupProps> & {
  readonly picker: ComponentType<Picker>;
  /** The choice in words. */
  readonly description?: string;
};

/** Says what is chosen, and opens the picker for it. */
export const PickerRow = <Picker extends { readonly title: string }>({
  picker,
  description,
  ...choice
}: RowProps<Picker>) => {
  const { showPortal } = usePromisePortal();
  return (
    <ListItem
      title={(choice as unknown as Picker).title}
      description={description}
      onPress={() => showPortal(picker as ComponentType<object>, choice)}
    />
  );
};

interface FrameProps extends Pick<PickerProps<unknown>, "title" | "open" | "requestClose"> {
  readonly onClose: () => void;
  readonly scrolls?: boolean;
  readonly children: ReactNode;
}

const Frame = ({ title, open, requestClose, onClose, scrolls = true, children }: FrameProps) => (
  <Drawer visible={open} onClose={onClose}>
    <Drawer.Header title={title} closeIcon="arrow-left" onClose={requestClose} />
    {scrolls ? <Drawer.Content>{children}</Drawer.Content> : children}
  </Drawer>
);

/** The value as it is in the picker, and what hands it over when the picker has closed. */
const useChoice = <Value,>({ value, onChange, cancel }: PickerProps<Value>) => {
  const [choice, setChoice] = useState(value);
  const leave = () => {
    onChange(choice);
    cancel();
  };
  return [choice, setChoice, leave] as const;
};

interface OptionPickerProps<Value extends string> extends PickerProps<Value> {
  readonly options: readonly { readonly label: string; readonly value: Value }[];
}

const OptionPicker = <Value extends string>({ options, ...props }: OptionPickerProps<Value>) => {
  const [choice, setChoice, leave] = useChoice(props);
  return (
    <Frame {...props} onClose={leave} scrolls={false}>
      <SingleSelectRadioButtons
        accessibilityLabel={props.title}
        data={options}
        value={choice}
        onValueChange={setChoice}
      />
    </Frame>
  );
};

export const OptionRow = <Value extends string>(choice: Omit<OptionPickerProps<Value>, keyof PopupProps>) => (
  <PickerRow
    {...choice}
    picker={OptionPicker<Value>}
    description={choice.options.find(({ value }) => value === choice.value)?.label}
  />
);

const MOST_DIGITS = 3;

/** An emptied field means none. */
const QuantityPicker = (props: PickerProps<number>) => {
  const { value, onChange, cancel, title } = props;
  const [text, setText] = useState(String(value));
  const leave = () => {
    onChange(Number(text));
    cancel();
  };
  return (
    <Frame {...props} onClose={leave}>
      <TextInput
        ref={focusAtOnce}
        label={title}
        value={text}
        onChangeText={(entered) => setText(entered.replaceAll(/\D/g, "").slice(0, MOST_DIGITS))}
        onSubmitEditing={props.requestClose}
        inputMode="numeric"
        disableFullscreenUI
        selectTextOnFocus
        right={<ClearButton onPress={() => setText("1")} />}
      />
    </Frame>
  );
};

/** How many labels there will be. */
export const QuantityRow = (choice: Pick<PickerProps<number>, "value" | "onChange">) => (
  <PickerRow {...choice} picker={QuantityPicker} title={t("Quantity")} description={String(choice.value)} />
);

export const TextPicker = (props: PickerProps<string>) => {
  const [text, setText, leave] = useChoice(props);
  const clear = () => {
    setText("");
    props.onChange("");
  };
  return (
    <Frame {...props} onClose={leave}>
      <TextInput
        ref={focusAtOnce}
        label={props.title}
        value={text}
        onChangeText={setText}
        multiline
        autoCorrect={false}
        disableFullscreenUI
        style={styles.text}
        right={<ClearButton onPress={clear} />}
      />
    </Frame>
  );
};

export const DatePicker = (props: PickerProps<DateTime>) => {
  const [date, setDate, leave] = useChoice(props);
  return (
    <Frame {...props} onClose={leave}>
      <DateTimePicker mode="datetime" date={date} onDateChange={setDate} />
    </Frame>
  );
};

const ClearButton = ({ onPress }: { readonly onPress: () => void }) => (
  <IconButton iconName="close-circle-outline" accessibilityLabel={t("Clear")} onPress={onPress} />
);

const styles = StyleSheet.create({ text: { minHeight: 120, paddingVertical: 12 } });
