/** Shared by the pages of virtual printers, probes and scales. */
const here = location.pathname;

export const element = (name, properties = {}, ...children) => {
  const made = Object.assign(document.createElement(name), properties);
  made.append(...children);
  return made;
};

export const send = (path, body) =>
  fetch(`${here}/${path}`, {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify(body),
  });

/** Calls `show` with each state that the server tells. */
export const watch = (greeting, show) => {
  const state = document.getElementById("state");
  const changes = new EventSource(`${here}/changes`);
  changes.onmessage = ({ data }) => {
    state.textContent = greeting;
    show(JSON.parse(data));
  };
  changes.onerror = () => (state.textContent = "The server has ended. This page goes on when it is back.");
};
