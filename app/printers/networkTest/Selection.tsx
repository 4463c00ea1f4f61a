import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { ChoiceStep } from "./ChoiceStep";
import { NETWORK_TEST_CONNECT_OPTION, NETWORK_TEST_HOST } from "./paths";

/** Asks whether this device is the host, which answers, or the one that asks. */
export const Selection = ({ onClose }: { readonly onClose: () => void }) => {
  const history = useHistory();
  return (
    <ChoiceStep
      onClose={onClose}
      title={t("Are you a host or a client?")}
      options={[
        { value: "host", label: t("Host") },
        { value: "client", label: t("Client") },
      ]}
      onNext={(role) => history.push(role === "host" ? NETWORK_TEST_HOST : NETWORK_TEST_CONNECT_OPTION)}
    />
  );
};
