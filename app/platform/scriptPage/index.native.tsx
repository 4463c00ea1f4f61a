import { useImperativeHandle, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { WebView } from "react-native-webview";
import type { ScriptPage as Type } from "./types";

export type * from "./types";

const PAGE = { html: "<html><body></body></html>" };

const styles = StyleSheet.create({ hidden: { ...StyleSheet.absoluteFill, display: "none" } });

export const ScriptPage: Type = ({ ref, onMessage, onError }) => {
  const view = useRef<WebView>(null);
  const [restarts, setRestarts] = useState(0);
  /** Scripts that were injected before the page had loaded. */
  const waiting = useRef<string[]>([]);
  const isLoaded = useRef(false);

  useImperativeHandle(ref, () => ({
    inject(script) {
      if (isLoaded.current) view.current?.injectJavaScript(script);
      else waiting.current.push(script);
    },
    restart() {
      isLoaded.current = false;
      waiting.current = [];
      setRestarts((count) => count + 1);
    },
  }));

  return (
    <View style={styles.hidden} pointerEvents="none">
      <WebView
        key={restarts}
        ref={view}
        source={PAGE}
        originWhitelist={["*"]}
        javaScriptEnabled
        onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
        onError={({ nativeEvent }) => onError(nativeEvent)}
        onLoadEnd={() => {
          isLoaded.current = true;
          for (const script of waiting.current.splice(0)) view.current?.injectJavaScript(script);
        }}
      />
    </View>
  );
};
