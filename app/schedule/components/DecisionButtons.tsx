import { useState } from "react";
import type { SchedulePerson } from "../model/records";
import { type DecidedRequest, type DecisionOptions, useDecision } from "../useDecision";
import { ApproveDenyButtonGroup } from "./ApproveDenyButtonGroup";
import { DenialDialog } from "./DenialDialog";

interface Props extends DecisionOptions {
  readonly request: DecidedRequest;
  readonly asker: SchedulePerson | null | undefined;
  readonly showApproveButton: boolean;
  readonly showDenyButton: boolean;
}

/** A manager's buttons at the end of a request: to approve it, or to deny it with a reason. */
export const DecisionButtons = ({ request, asker, showApproveButton, showDenyButton, ...options }: Props) => {
  const { approve, deny, isApproving, isDenying } = useDecision(options);
  /** What was on screen when the question for the reason covered it. */
  const [denied, setDenied] = useState<DecidedRequest | null>(null);
  return (
    <>
      <ApproveDenyButtonGroup
        asker={asker}
        isGroupVisible={showApproveButton || showDenyButton}
        showApproveButton={showApproveButton}
        showDenyButton={showDenyButton}
        isLoadingApprove={isApproving}
        isLoadingDeny={isDenying}
        onApprove={() => void approve(request)}
        onDeny={() => setDenied(request)}
      />
      <DenialDialog
        open={denied !== null}
        onClose={() => setDenied(null)}
        onSubmit={(reason) => {
          setDenied(null);
          return deny(denied ?? request, reason);
        }}
      />
    </>
  );
};
