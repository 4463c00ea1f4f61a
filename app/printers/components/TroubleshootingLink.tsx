/*
 * Draws a link with the given text that opens the printer troubleshooting through the portal when
 * pressed.
 */
import { Button, usePromisePortal } from "../../components";
import { PrinterTroubleshooting } from "./troubleshooting/PrinterTroubleshooting";

export const TroubleshootingLink = ({ text }: { readonly text: string }) => {
  const { showPortal } = usePromisePortal();
  return (
    <Button asLink onPress={() => showPortal(PrinterTroubleshooting)}>
      {text}
    </Button>
  );
};
