/*
 * Draws a keyboard with a layout of letters and one of symbols, and sends each change to the
 * caller through setValue. Two states decide what the keys show and type: the layout and whether
 * capitals are on. Keys pass an updater instead of a finished text, so each press builds on the
 * text as it then is.
 */
import { useState } from "react";
import { KeyPad, KeyRow } from "../../../components/KeyPad";
import { AtPrintKeyboardBackspace } from "./AtPrintKeyboardBackspace";
import { AtPrintKeyButton } from "./AtPrintKeyButton";
import type { SetText } from "./SetText";

/**
 * Each character becomes a key and also its React key, so none may occur twice in a row.
 */
const LETTERS = ["qwertyuiop", "asdfghjkl", "zxcvbnm"] as const;
const SYMBOLS = ["1234567890", "@#$&*'\"!?", "%-+=/;:,."] as const;

interface Props {
  readonly activateNextField: () => void;
  readonly setValue: SetText;
  readonly disabled?: boolean;
  readonly defaultCapsOn?: boolean;
}

/** A keyboard of our own, since the system's would cover the text. Each capital needs its own press of shift. */
export const AtPrintKeyboard = ({
  activateNextField,
  setValue,
  disabled = false,
  defaultCapsOn = false,
}: Props) => {
  // The prop sets just the first state. Changing it later has no effect while the keyboard stays
  // mounted.
  const [capsOn, setCapsOn] = useState(defaultCapsOn);
  const [inAlphaLayout, setInAlphaLayout] = useState(true);

  // A letter turns capitals off again, but a space keeps them: shift, space, "a" types " A".
  // Symbols keep them too, so after shift, a "1" and the way back to the letters, "q" still gives
  // "Q".
  const append = (text: string) => () => {
    setValue((current) => current + text);
    if (inAlphaLayout && text !== " ") setCapsOn(false);
  };
  const key = (character: string) => {
    // The shown character is also the one that is typed. A disabled keyboard shows capitals,
    // whatever the state of shift.
    const shown = inAlphaLayout && (capsOn || disabled) ? character.toUpperCase() : character;
    return (
      <AtPrintKeyButton
        key={character}
        accessibilityLabel={shown}
        text={shown}
        disabled={disabled}
        onPress={append(shown)}
      />
    );
  };
  // Both layouts have three rows and share the keys around them, except shift, which the symbols
  // don't need.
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
            disabled={disabled}
            onPress={() => setCapsOn(!capsOn)}
          />
        )}
        {Array.from(third, key)}
        <AtPrintKeyboardBackspace disabled={disabled} setValue={setValue} onEmptied={() => setCapsOn(true)} />
      </KeyRow>
      <KeyRow>
        <AtPrintKeyButton
          accessibilityLabel="alt"
          text={inAlphaLayout ? "?123" : "ABC"}
          span={2}
          type="action"
          disabled={disabled}
          onPress={() => setInAlphaLayout(!inAlphaLayout)}
        />
        <AtPrintKeyButton
          accessibilityLabel="space"
          text="space"
          span={4}
          disabled={disabled}
          onPress={append(" ")}
        />
        <AtPrintKeyButton
          accessibilityLabel="return"
          icon="keyboard-return"
          span={2}
          type="return"
          disabled={disabled}
          onPress={activateNextField}
        />
      </KeyRow>
    </KeyPad>
  );
};
