import { useDispatch } from "react-redux";
import { useHistory } from "../../../router";
import { SETUP_ROUTES } from "../../../router/setupRoutes";
import { type StartupStep, setStartupError, setStartupStep } from "../../../state/startup";

type SetupStep = StartupStep & keyof typeof SETUP_ROUTES;

/** Opens another set-up screen and clears the last failure. */
export const useOpenStep = (): ((step: SetupStep) => void) => {
  const dispatch = useDispatch();
  const history = useHistory();
  return (step) => {
    dispatch(setStartupError(null));
    dispatch(setStartupStep(step));
    history.push(SETUP_ROUTES[step]);
  };
};
