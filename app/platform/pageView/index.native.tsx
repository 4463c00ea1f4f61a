import { useImperativeHandle, useRef } from "react";
import { WebView } from "react-native-webview";
import type { PageView as Type } from "./types";
import { WebViewScript } from "./WebViewScript";

export * from "./types";

/** Any site, with its cookies and its history. */
export const showsOtherSites = true;

/** Addresses of all other kinds go to the program that the system has for them. */
const IN_THE_VIEW = ["http://*", "https://*", "data:*", "about:*"];

export const PageView: Type = ({
  ref,
  source: { uri, html },
  accessibilityLabel,
  message,
  onNavigationStateChange,
  onLoad,
  onError,
  ...rest
}) => {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({
    goBack: () => view.current?.goBack(),
    goForward: () => view.current?.goForward(),
    reload: () => view.current?.reload(),
  }));
  return (
    <WebView
      {...rest}
      ref={view}
      accessibilityLabel={accessibilityLabel}
      source={uri ? { uri } : { html: html ?? "" }}
      originWhitelist={IN_THE_VIEW}
      // A link that asks for a window of its own would lead nowhere.
      setSupportMultipleWindows={false}
      // A screen that fades out with a page that is fully opaque crashes on some versions of Android.
      style={{ opacity: 0.99 }}
      onNavigationStateChange={onNavigationStateChange}
      onError={onError}
      onLoadStart={({ nativeEvent }) => onLoad(nativeEvent)}
      onLoadEnd={({ nativeEvent }) => {
        onLoad(nativeEvent);
        if (message && nativeEvent.url.startsWith(`${message.origin}/`))
          view.current?.injectJavaScript(WebViewScript(message));
      }}
    />
  );
};
