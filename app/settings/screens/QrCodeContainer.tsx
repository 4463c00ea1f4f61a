/*
 * Fetches a token for the current location and hands it to QrCode to display. QrCodeContainer
 * keeps the token and the loading state. An effect loads the first token as soon as there is a
 * connection, and onRetry runs the same load again on request.
 */
import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { useStable } from "../../components/useStable";
import { onError } from "../../core/logging";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { commitInBackground } from "../../graphql/client/mutations";
import { useHistory } from "../../router";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectLocationId, selectLocationName } from "../../state/auth/deviceAuth";
import { QrCode } from "../components/qrCode/QrCode";
import type { QrCodeContainer_deviceToken_Mutation } from "./__generated__/QrCodeContainer_deviceToken_Mutation.graphql";

const deviceTokenMutation = graphql`
  mutation QrCodeContainer_deviceToken_Mutation($input: GenerateLocationTokenInput!) {
    generateLocationToken(input: $input) {
      domain
      tokens
    }
  }
`;

/**
 * Throws when the mutation fails and also when it succeeds without a token, so load has a single
 * path for failures. A missing list is treated like an empty one, and of several tokens the first
 * is used.
 */
const fetchToken = async (locationId: string): Promise<string> => {
  const { payload } = await commitInBackground<QrCodeContainer_deviceToken_Mutation>({
    mutation: deviceTokenMutation,
    variables: { id: locationId, daysToExpire: 1 },
    online: true,
  });
  const [token] = payload.tokens ?? [];
  if (token === undefined) throw new Error("The server gave no token");
  return token;
};

/** Shows the code that another device scans to be connected to this location. */
const QrCodeContainer = () => {
  const history = useHistory();
  const locationId = useSelector(selectLocationId) ?? "";
  const locationName = useSelector(selectLocationName) ?? "";
  const isOnline = !useIsOffline();
  // Starts as true, so the first render, before the effect has run, does not look like a finished
  // attempt without a code.
  const [isLoading, setIsLoading] = useState(true);
  const [token, setToken] = useState<string | null>(null);

  // Leaves the old token in place while a new one is fetched and after a failure. The loading
  // state ends in both cases, because the error is caught before the last line.
  const load = useStable(async () => {
    setIsLoading(true);
    try {
      setToken(await fetchToken(locationId));
    } catch (error) {
      onError("FAILED TO GENERATE DEVICE QR CODE", error);
      // The old code stays on the screen. Without a notice people would take it for a new one.
      if (token !== null) SnackbarManager.show(t("There is no new code. This is the one from before."));
    }
    setIsLoading(false);
  });
  // Becomes true when the device is online and has no code yet. A failed attempt leaves it true,
  // so the effect does not run again by itself and cannot loop; a retry or a lost and regained
  // connection starts the next attempt.
  const isMissing = isOnline && token === null;
  useEffect(() => {
    if (isMissing) void load();
  }, [isMissing, load]);

  return (
    <QrCode
      locationName={locationName}
      token={token}
      isOnline={isOnline}
      isLoading={isLoading}
      onRetry={() => void load()}
      onClose={() => history.goUp(SETTINGS_ROOT)}
    />
  );
};

export default QrCodeContainer;
