/*
 * Shows the web view in three uses: with HTML given as text, with the address of another site, and
 * opened over the application through a hook. The first two place the component themselves, while
 * the third only calls the function that useWebView returns.
 */
import { useState } from "react";
import { Button } from "../../../components";
import { useWebView } from "../../../components/WebView/useWebView";
import { WebView } from "../../../components/WebView/WebView";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const { BACK, FORWARD, REFRESH, MODIFY_URL } = WebView.ACTIONS;

/**
 * The links give Back and Forward something to move between: one leads to a data address, the
 * other to a website.
 */
const RECIPE = `<h1>Chowder</h1><p>Makes 3 gallons.</p>
  <p><a href="data:text/html,<h1>Clams</h1>">Clams</a>, <a href="https://example.com">where to buy them</a></p>`;
const HELP = "data:text/html,<h1>The printer does not print</h1><p>Is it on, and is the lid closed?</p>";

const Document = () => {
  // The web view does not expand by itself; it reports the press, and this state passes the new
  // value back.
  const [expanded, setExpanded] = useState(false);
  return (
    <WebView
      enableHeader
      title="New England chowder"
      enabledActions={[BACK, FORWARD, REFRESH]}
      expanded={expanded}
      onFullScreenPress={() => setExpanded(!expanded)}
      source={{ html: RECIPE }}
    />
  );
};

const OtherSite = () => (
  <WebView
    enableHeader
    isOtherSite
    allowOpenExternal
    title="Harbor Produce"
    enabledActions={[REFRESH, BACK, FORWARD, MODIFY_URL]}
    onClosePress={() => {}}
    source={{ uri: "https://produce.example/order" }}
  />
);

const AboveTheApplication = () => {
  const openWebView = useWebView();
  // One button passes a page as a data address, the other a file address together with a title.
  return (
    <SamplePage>
      <Button onPress={() => openWebView(HELP)}>Help page</Button>
      <Button outlined onPress={() => openWebView("file:///etc/passwd", "Refused")}>
        Refused address
      </Button>
    </SamplePage>
  );
};

const webView: SandboxEntry = {
  name: "WebView",
  components: { Document, OtherSite, AboveTheApplication },
};

export default webView;
