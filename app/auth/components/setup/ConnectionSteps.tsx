import { type ReactNode, useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components";
import { LoaderProgressive } from "../../../components/LoaderProgressive";
import { DEVICE_WAITING_FOR_APPROVAL } from "../../../core/constants";
import { t } from "../../../core/translator";
import { hasStatus } from "../../../http/hasStatus";
import { clock } from "../../../platform/clock";
import { restart } from "../../../platform/restart";
import { checkDeviceApproval, clearAuthState, selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { selectStartupLoading, selectStartupStep, START_UP_STEP } from "../../../state/startup";
import { SetupScreen } from "./SetupScreen";
import { useStartOver } from "./useStartOver";

const CHECK_EVERY = 10_000;

/** Shows how the connection of the device goes on. Before and after, it shows its children, the form that starts it. */
export const ConnectionSteps = ({ children }: { readonly children: ReactNode }) => {
  const connection = useSelector(selectDeviceAuthState);
  const isAsking = useSelector(selectStartupLoading);
  // True until the next screen is ready, or the form would be back for a moment.
  const isConnected = useSelector(selectStartupStep) === START_UP_STEP.DEVICE_AUTH_COMPLETE;
  const startOver = useStartOver();
  if (hasStatus(connection, DEVICE_WAITING_FOR_APPROVAL)) return <WaitingForApproval />;
  if (isAsking || isConnected)
    return (
      <SetupScreen title={t("Connecting")} onBack={startOver}>
        <LoaderProgressive />
      </SetupScreen>
    );
  return children;
};

/** Shown until an admin has accepted the device, which it checks by itself. */
const WaitingForApproval = () => {
  const dispatch = useDispatch();
  const isChecking = useSelector(selectStartupLoading);
  const { locationName } = useSelector(selectDeviceAuthState);

  useEffect(() => {
    const timer = clock.setInterval(() => dispatch(checkDeviceApproval()), CHECK_EVERY);
    return () => clock.clearInterval(timer);
  }, [dispatch]);
  // Asks before a restart: the code is used up, and the device would need a new one.
  useEffect(() => restart.askBefore(), []);

  return (
    <SetupScreen
      needsConnection
      title={t("Waiting for approval")}
      text={
        locationName
          ? t(
              "An admin of %{locationName} has to approve this device. It goes on by itself as soon as they have.",
              {
                locationName,
              },
            )
          : t("An admin has to approve this device. It goes on by itself as soon as they have.")
      }
      footer={
        <>
          <Button
            size="large"
            loading={isChecking}
            disabled={isChecking}
            onPress={() => dispatch(checkDeviceApproval())}
          >
            {t("Check again")}
          </Button>
          <Button asLink onPress={() => dispatch(clearAuthState())}>
            {t("Use another code")}
          </Button>
        </>
      }
    />
  );
};
