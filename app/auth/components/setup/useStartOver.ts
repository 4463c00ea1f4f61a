import { useDispatch } from "react-redux";
import { clearAuthState } from "../../../state/auth/deviceAuth";
import { setStartupError, setStartupStep, startup } from "../../../state/startup";

/** Back to the intro, whatever the device is waiting for. */
export const useStartOver = (): (() => void) => {
  const dispatch = useDispatch();
  return () => {
    dispatch(clearAuthState());
    dispatch(setStartupError(null));
    dispatch(setStartupStep("INTRODUCTION"));
    dispatch(startup());
  };
};
