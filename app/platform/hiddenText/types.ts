import type { TextInputProps } from "react-native";

export interface HiddenText {
  readonly value: string;
  readonly onChangeText: (text: string) => void;
  /** What the field takes of a text that somebody types or pastes. */
  readonly accept: (text: string) => string;
}

/** The props with which a field hides a secret, such as a PIN, that no browser may take for the password of an account. */
export type UseHiddenText = (text: HiddenText) => TextInputProps;
