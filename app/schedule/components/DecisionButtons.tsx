import { useState } from "react";
import { type DecidedRequest, type DecisionOptions, useDecision } from "../useDecision";
import { ApproveDenyButtonGroup } from "./ApproveDenyButtonGroup";
import { DenialDialog } from "./DenialDialog";

interface Props extends DecisionOptions {
  readonly request: DecidedRequest;
  readonly showApproveButton: boolean;
  readonly showDenyButton: boolean;
}

/** Ends the view of a request: a manager approves it, or denies it and may say why. */
export const DecisionButtons = ({ request, showApproveButton, showDenyButton, ...options }: Props) => {
  const { approve, deny, isApproving, isDenying } = useDecision(options);
  const [isDenialOpen, setIsDenialOpen] = useState(false);
  const closeDenial = () => setIsDenialOpen(false);
  return (
    <>
      <ApproveDenyButtonGroup
        isGroupVisible={showApproveButton || showDenyButton}
        showApproveButton={showApproveButton}
        showDenyButton={showDenyButton}
        isLoadingApprove={isApproving}
        isLoadingDeny={isDenying}
        onApprove={() => void approve(request)}
        onDeny={() => setIsDenialOpen(true)}
      />
      <DenialDialog
        open={isDenialOpen}
        onClose={closeDenial}
        onSubmit={(reason) => {
          closeDenial();
          void deny(request, reason);
        }}
      />
    </>
  );
};
