/*
 * Shows web pages in a frame of the page itself and in one opened above the application. The first
 * frame gets its document as an HTML string, the second an address and the flags for another site.
 * The buttons at the end go through `openWebView` instead, which takes an address and optionally a
 * title.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button } from "../../components";
import { useWebView } from "../../components/WebView/useWebView";
import { WebView } from "../../components/WebView/WebView";
import { Section } from "../Section";

const { BACK, FORWARD, REFRESH, MODIFY_URL } = WebView.ACTIONS;

/**
 * One link leads to a document held in its own address and the other to a site, so both kinds can
 * be followed from here.
 */
const RECIPE = `<h1>Chowder</h1><p>Makes 3 gallons.</p>
  <p><a href="data:text/html,<h1>Clams</h1>">Clams</a>, <a href="https://example.com">where to buy them</a></p>`;
/**
 * A data address carries the whole page in itself, so no server has to answer for it.
 */
const HELP = "data:text/html,<h1>The printer does not print</h1><p>Is it on, and is the lid closed?</p>";

export const WebPageExample = () => {
  const openWebView = useWebView();
  // The page owns this flag and the frame's height; the web view only receives it and asks for the
  // change.
  const [expanded, setExpanded] = useState(false);
  return (
    <>
      <Section title="Document">
        <View style={[styles.frame, expanded && styles.expanded]}>
          <WebView
            enableHeader
            title="New England chowder"
            enabledActions={[BACK, FORWARD, REFRESH]}
            expanded={expanded}
            onFullScreenPress={() => setExpanded(!expanded)}
            source={{ html: RECIPE }}
          />
        </View>
      </Section>
      <Section title="Somebody else's site">
        <View style={styles.frame}>
          <WebView
            enableHeader
            isOtherSite
            allowOpenExternal
            title="Harbor Produce"
            enabledActions={[REFRESH, BACK, FORWARD, MODIFY_URL]}
            onClosePress={() => {}}
            source={{ uri: "https://produce.example/order" }}
          />
        </View>
      </Section>
      <Section title="Above the application" row>
        <Button onPress={() => openWebView(HELP)}>Help page</Button>
        <Button outlined onPress={() => openWebView("file:///etc/passwd", "Refused")}>
          Refused address
        </Button>
      </Section>
    </>
  );
};

/**
 * `expanded` comes after `frame` in the style list, so its height of 600 wins over 320 and the
 * border stays.
 */
const styles = StyleSheet.create({
  frame: { height: 320, borderWidth: 1, borderColor: "#88888860" },
  expanded: { height: 600 },
});
