/*
 * Takes a typed address to the test path. The button and the keyboard's submit key share one
 * handler, which moves on with any text and shows an error when the field is empty.
 */
import { useState } from "react";
import { TextInput } from "../../components";
import { focusAtOnce } from "../../components/TextInput";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { withPoints } from "../ipAddresses";
import { NextButton } from "./NextButton";
import { getTestPath } from "./paths";
import { TestStep } from "./TestStep";

export const EnterIpAddress = () => {
  const history = useHistory();
  const [ipAddress, setIpAddress] = useState("");
  const [isMissing, setIsMissing] = useState(false);
  const goOn = () => {
    if (ipAddress) history.push(getTestPath(ipAddress));
    else setIsMissing(true);
  };
  return (
    <TestStep
      title={t("Enter the IP Address")}
      description={t(
        "The IP address is four numbers with dots, such as 192.168.1.20. It is above the QR code on the host’s screen.",
      )}
    >
      <TextInput
        ref={focusAtOnce}
        label={t("IP Address")}
        placeholder="0.0.0.0"
        inputMode="decimal"
        value={ipAddress}
        onChangeText={(text) => {
          setIpAddress(withPoints(text));
          // Typing takes the error away until the next attempt.
          setIsMissing(false);
        }}
        onSubmitEditing={goOn}
        error={isMissing ? t("Type the address that the host shows.") : null}
      />
      <NextButton onPress={goOn} />
    </TestStep>
  );
};
