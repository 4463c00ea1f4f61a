import { useState } from "react";
import { focusAtOnce, type PopupProps, TextInput } from "../../../components";
import { Drawer } from "../../../components/Drawer";

interface Props extends PopupProps<number> {
  readonly defaultValue: number;
}

/** Takes over the entered number however it is closed. Without a number above zero the interval stays. */
export const CustomIntervalDrawer = ({ defaultValue, open, complete, requestClose }: Props) => {
  const [text, setText] = useState(String(defaultValue));
  const entered = Number.parseInt(text, 10);
  return (
    <Drawer visible={open} onClose={() => complete(entered > 0 ? entered : defaultValue)}>
      <Drawer.Header title="Print Interval" onClose={requestClose} />
      <Drawer.Content>
        <TextInput
          ref={focusAtOnce}
          label="Print Interval (ms)"
          inputMode="numeric"
          // Timers run at once when their time has more digits.
          maxLength={8}
          value={text}
          onChangeText={setText}
          onSubmitEditing={requestClose}
        />
      </Drawer.Content>
    </Drawer>
  );
};
