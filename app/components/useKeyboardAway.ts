import { useEffect } from "react";
import { Keyboard } from "react-native";

/** For a pop-up without a field, which a keyboard on the screen would cover. */
export const useKeyboardAway = (): void => useEffect(() => Keyboard.dismiss(), []);
