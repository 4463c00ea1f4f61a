import { type ReactNode, useState } from "react";
import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { useEndWhenAbandoned } from "../components/abandonedLabel";

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  /** Something still has to be chosen. */
  readonly disabled?: boolean;
  /** Asks before it closes, since something typed would be lost. */
  readonly isWritten?: boolean;
  /** Tells whether the labels were accepted. If not, it has told people why. */
  readonly print: () => Promise<boolean>;
  /** Rows with the choices for the label. */
  readonly children: ReactNode;
}

/** The drawer in which people make a label and print it. It stays open until a printer has accepted that. */
export const MakeLabelDrawer = ({
  title,
  disabled = false,
  isWritten = false,
  print,
  open,
  requestClose,
  cancel,
  children,
}: Props) => {
  const [isPrinting, setIsPrinting] = useState(false);
  const printAndClose = async () => {
    setIsPrinting(true);
    if (await print()) requestClose();
    setIsPrinting(false);
  };
  useUnsaved(isWritten);
  // Everybody may print it.
  useIsForAll(isWritten);
  useEndWhenAbandoned(cancel);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={title} onClose={requestClose} />
      <Drawer.Content style={{ padding: 0, gap: 0 }}>{children}</Drawer.Content>
      <Drawer.FooterButton
        text={t("Print")}
        loading={isPrinting}
        disabled={disabled || isPrinting}
        onPress={() => void printAndClose()}
      />
    </Drawer>
  );
};
