import { useDispatch } from "react-redux";
import { useHistory } from "../../../router";
import { SETUP_ROUTES } from "../../../router/setupRoutes";
import { type StartupStep, setStartupError, setStartupStep } from "../../../state/startup";

type SetupStep = StartupStep & keyof typeof SETUP_ROUTES;

/** Leads to another set-up screen, and leaves the last failure behind. */
export const useOpenStep = (): ((step: SetupStep) => void) => {
  const dispatch = useDispatch();
  const history = useHistory();
  return (step) => {
    dispatch(setStartupError(null));
    dispatch(setStartupStep(step));
    history.push(SETUP_ROUTES[step]);
  };
};
