import { type ReactNode, createContext, useContext, useMemo, useState } from "react";
import type { ActiveComponent } from "../types";
import { createActions, EMPTY, type SandboxActions, type SandboxState } from "./sandboxState";

const SandboxContext = createContext<SandboxState & SandboxActions>({ ...EMPTY, ...createActions(() => {}) });

/** The sandbox, for everything that is drawn in it. Elsewhere its state is empty and its actions do nothing. */
export const useSandbox = (): SandboxState & SandboxActions => useContext(SandboxContext);

interface Props {
  readonly initialComponent?: ActiveComponent;
  readonly children: ReactNode;
}

export const SandboxProvider = ({ initialComponent, children }: Props) => {
  const [state, setState] = useState<SandboxState>({ ...EMPTY, activeComponent: initialComponent });
  const [actions] = useState(() => createActions(setState));
  return (
    <SandboxContext value={useMemo(() => ({ ...state, ...actions }), [state, actions])}>
      {children}
    </SandboxContext>
  );
};
