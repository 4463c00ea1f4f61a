import { useEffect } from "react";
import { useSelector } from "react-redux";
import { attempt } from "../../core/async/attempt";
import { screen } from "../../platform/screen";
import { selectIsKeepAwakeOn } from "../../state/settings/selectors";

/** Keeps the screen on if the device is set to it. */
export const KeepAwake = () => {
  const isOn = useSelector(selectIsKeepAwakeOn);
  useEffect(() => void attempt("SCREEN_NOT_KEPT_ON", () => screen.keepAwake(isOn)), [isOn]);
  return null;
};
