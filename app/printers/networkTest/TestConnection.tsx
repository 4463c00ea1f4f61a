/*
 * Runs the client's side of the test while it is on screen: it starts the test for the address in
 * the path, shows a loader and moves to the result once the store says that testing has ended.
 * Leaving the screen stops the test, whether or not it had finished.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Loader } from "../../components";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { useHistory, useParams } from "../../router";
import { ipAddressValidator } from "../ipAddresses";
import { NETWORK_TEST_RESULT } from "./paths";
import { selectIsTestingNetwork, startNetworkTest, stopNetworkTest } from "./state";
import { TestStep } from "./TestStep";

export const TestConnection = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const { ipAddress = "" } = useParams<"ipAddress">();
  const isTesting = useSelector(selectIsTestingNetwork);
  // On the first render isTesting is still false, which looks just like a finished test. The ref
  // tells the two apart: only a change from true to false leads to the result.
  const wasTesting = useRef(false);
  useEffect(() => {
    dispatch(startNetworkTest(ipAddress));
    // Somebody may have scanned a code that holds a secret.
    const remoteIpAddress = ipAddressValidator(ipAddress) ? ipAddress : "not an address";
    void logGeneral("Printer Network Test", { remoteIpAddress });
    // Frees the port, which this device needs if somebody goes back and makes it the host.
    return () => void dispatch(stopNetworkTest());
  }, [dispatch, ipAddress]);
  // Reads the current history without being a dependency, so the effect below runs for changes of
  // isTesting alone.
  const showResult = useEffectEvent(() => history.push(NETWORK_TEST_RESULT));
  useEffect(() => {
    if (!isTesting && wasTesting.current) showResult();
    wasTesting.current = isTesting;
  }, [isTesting]);
  return (
    <TestStep
      title={t("Conducting Tests")}
      description={t("Please keep your device turned on and this page open until the tests are done.")}
    >
      <Loader containerStyle={{ flexGrow: 0 }} />
    </TestStep>
  );
};
