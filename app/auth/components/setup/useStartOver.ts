import { useDispatch } from "react-redux";
import { clearAuthState } from "../../../state/auth/deviceAuth";
import { setStartupError, setStartupStep, startup } from "../../../state/startup";

/** Goes back to the first set-up screen, and stops connecting the device. */
export const useStartOver = (): (() => void) => {
  const dispatch = useDispatch();
  return () => {
    dispatch(clearAuthState());
    dispatch(setStartupError(null));
    dispatch(setStartupStep("INTRODUCTION"));
    dispatch(startup());
  };
};
