/*
 * Opens the help that people get elsewhere in the application: a guide as a modal and the support
 * articles in a web view. The article buttons come from the entries of SupportArticle, so a new
 * entry there gets its button without a change here.
 */
import { Button, Heading, usePromisePortal } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";
import { useWebView } from "../../../components/WebView/useWebView";
import { SupportArticle } from "../../../core/application/support";
import { ToolPage, ToolSection } from "../../components/ToolPage";

const SupportArticles = () => {
  const { showPortal } = usePromisePortal();
  const openSupportArticle = useWebView();
  // Loads the modal's module at the press and not with this screen. If the loading fails, the
  // rejection reaches openOrTell, which wraps the call.
  const showUsbGuide = async () => {
    const { TroubleshootUnauthorizedUsbDeviceModal } =
      await import("../../../printers/components/TroubleshootUnauthorizedUsbDeviceModal");
    showPortal(TroubleshootUnauthorizedUsbDeviceModal);
  };
  return (
    <ToolPage>
      <ToolSection>
        <Heading variant="h5">Troubleshooting Guides</Heading>
        <Button onPress={() => void openOrTell(showUsbGuide)}>
          Show Unauthorized USB Device Troubleshooting
        </Button>
      </ToolSection>
      <ToolSection>
        <Heading variant="h5">Support Articles</Heading>
        {Object.entries(SupportArticle).map(([name, address]) => (
          <Button key={name} asLink onPress={() => openSupportArticle(address)}>
            {name}
          </Button>
        ))}
      </ToolSection>
    </ToolPage>
  );
};

export default SupportArticles;
