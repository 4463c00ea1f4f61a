import { useState } from "react";
import { KeyPad, KeyRow } from "../../../components/KeyPad";
import { AtPrintKeyboardBackspace } from "./AtPrintKeyboardBackspace";
import { AtPrintKeyButton } from "./AtPrintKeyButton";
import type { SetText } from "./SetText";

const LETTERS = ["qwertyuiop", "asdfghjkl", "zxcvbnm"] as const;
const SYMBOLS = ["1234567890", "@#$&*'\"!?", "%-+=/;:,."] as const;

interface Props {
  readonly activateNextField: () => void;
  readonly setValue: SetText;
  readonly defaultCapsOn?: boolean;
}

/** Types text without the system's keyboard, which would cover what is typed. Each capital needs its own shift. */
export const AtPrintKeyboard = ({ activateNextField, setValue, defaultCapsOn = false }: Props) => {
  const [capsOn, setCapsOn] = useState(defaultCapsOn);
  const [inAlphaLayout, setInAlphaLayout] = useState(true);

  const append = (text: string) => () => {
    setValue((current) => current + text);
    if (inAlphaLayout && text !== " ") setCapsOn(false);
  };
  const key = (character: string) => {
    const shown = inAlphaLayout && capsOn ? character.toUpperCase() : character;
    return (
      <AtPrintKeyButton key={character} accessibilityLabel={shown} text={shown} onPress={append(shown)} />
    );
  };
  const [first, second, third] = inAlphaLayout ? LETTERS : SYMBOLS;
  return (
    <KeyPad>
      <KeyRow>{Array.from(first, key)}</KeyRow>
      <KeyRow>{Array.from(second, key)}</KeyRow>
      <KeyRow>
        {inAlphaLayout && (
          <AtPrintKeyButton
            accessibilityLabel="shift"
            icon="arrow-up-bold"
            type={capsOn ? "return" : "action"}
            onPress={() => setCapsOn(!capsOn)}
          />
        )}
        {Array.from(third, key)}
        <AtPrintKeyboardBackspace setValue={setValue} onEmptied={() => setCapsOn(true)} />
      </KeyRow>
      <KeyRow>
        <AtPrintKeyButton
          accessibilityLabel="alt"
          text={inAlphaLayout ? "?123" : "ABC"}
          span={2}
          type="action"
          onPress={() => setInAlphaLayout(!inAlphaLayout)}
        />
        <AtPrintKeyButton accessibilityLabel="space" text="space" span={4} onPress={append(" ")} />
        <AtPrintKeyButton
          accessibilityLabel="return"
          icon="keyboard-return"
          span={2}
          type="return"
          onPress={activateNextField}
        />
      </KeyRow>
    </KeyPad>
  );
};
