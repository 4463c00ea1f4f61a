/*
 * Trades the device's key for a token and then shows a page of the web application in a dialog.
 * The selector prepares the address, the key and the encoded location; an effect asks for the
 * token, and the web view gets token and location as a message. Until there is a token the dialog
 * has a close button of its own, with a loader or an error below it.
 */
import { createSelector } from "@reduxjs/toolkit";
import { useEffect, useState } from "react";
import { StatusBar, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { IconButton, Loader, type PopupProps, Text } from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { useAppTheme } from "../../components/theme";
import { WebView } from "../../components/WebView/WebView";
import { API_IDS, consumerDashboard, webApplicationDomain } from "../../core/constants";
import { t } from "../../core/translator";
import { apiClient, getAuthUrl, getResponseToken } from "../../http";
import { base64 } from "../../platform/base64";
import { selectAuthDomain, selectDeviceAuthState } from "../../state/auth/deviceAuth";

/**
 * Builds a new object, so it must be memoized: otherwise `useSelector` would see a change after
 * every action and draw the dialog again.
 */
const selectDevice = createSelector(
  selectDeviceAuthState,
  selectAuthDomain,
  ({ companyId, locationId, deviceKey }, authDomain) => ({
    authUrl: getAuthUrl(authDomain),
    deviceKey,
    locationData: base64.encode(
      JSON.stringify({ companyId, modeInput: { mode: "LOCATION", id: locationId } }),
    ),
  }),
);

/** Gets a token for the web application. Null if that failed. */
const requestWebToken = async (
  authUrl: string,
  deviceKey: string | null,
  signal: AbortSignal,
): Promise<string | null> => {
  try {
    const body = { appId: API_IDS["web.production"], password: deviceKey };
    // An answer without a token becomes null as well, because undefined means to the dialog that
    // the request is still running.
    return getResponseToken(await apiClient.post(authUrl, body, { signal })) ?? null;
  } catch {
    // `apiClient` has logged the error.
    return null;
  }
};

/** Shows a page of the web application, with a token to read the location's data. */
export const SanitizationDashboard = ({ open, cancel }: PopupProps) => {
  const { colors } = useAppTheme();
  const { authUrl, deviceKey, locationData } = useSelector(selectDevice);
  // Undefined while waiting, null after a failure, otherwise the token. The drawing below tells
  // the first two apart with `=== null`.
  const [token, setToken] = useState<string | null>();
  useEndWhenClosed({ open, cancel });
  useEffect(() => {
    const request = new AbortController();
    // An aborted request also ends in null, since `requestWebToken` catches the error. Without the
    // check, a request given up for a new key could show the error message while its successor is
    // still running.
    void requestWebToken(authUrl, deviceKey, request.signal).then(
      (answer) => !request.signal.aborted && setToken(answer),
    );
    // Runs when the dialog goes away and when the address or the key changes. In the latter case
    // an earlier token stays in use until the new answer arrives.
    return () => request.abort();
  }, [authUrl, deviceKey]);

  const title = t("Daily Sanitization Report");
  return (
    <DialogFrame accessibilityLabel={title} onDismiss={cancel} style={{ backgroundColor: colors.surface }}>
      <StatusBar hidden />
      {token ? (
        <WebView
          enableHeader
          title={title}
          enabledActions={REFRESH}
          onClosePress={cancel}
          source={{ uri: webApplicationDomain + consumerDashboard }}
          message={{ origin: webApplicationDomain, values: { token, locationData } }}
        />
      ) : (
        <>
          <View style={styles.bar}>
            <IconButton iconName="close" size={24} accessibilityLabel={t("Close")} onPress={cancel} />
          </View>
          {token === null ? (
            <Text role="alert" style={styles.error}>
              {t("Unable to establish secure connection")}
            </Text>
          ) : (
            <Loader />
          )}
        </>
      )}
    </DialogFrame>
  );
};

/**
 * Kept outside the component so that each drawing passes the same array.
 */
const REFRESH = [WebView.ACTIONS.REFRESH];

const styles = StyleSheet.create({
  bar: { flexDirection: "row", justifyContent: "flex-end", padding: 8 },
  error: { padding: 16, textAlign: "center" },
});
