/*
 * Puts a panel on the page from which the simulated devices of the joined network can be operated
 * by hand. Its controls call the simulation directly, and the panel keeps no state of its own: the
 * rows are built anew from the phone, the world and the faults whenever it is toggled, or entered
 * while open. One small helper makes all the elements, and each device gets a row built from it.
 */
import { faults } from './faults';
import type { Node } from './node';
import { phone } from './phone';
import { productOf } from './products';
import { isBattery } from './radio';
import { keysOf, simulation } from './simulation';
import { world } from './world';

/**
 * A person can do by hand what would be done to the devices of a home: beside the phone, or, in a window that has no room
 * there, over it. Until it is opened there, it stands in the margin that pages leave.
 */

const STYLE = `
#mesh-console { position: fixed; top: 16px; right: 16px; z-index: 1; width: 280px; max-height: calc(100vh - 32px);
  overflow: auto; box-sizing: border-box; padding: 0 14px; border-radius: 12px; background: #2b2f36; color: #f2f4f7;
  font: 13px/1.5 system-ui, sans-serif }
#mesh-console summary { position: sticky; top: 0; padding: 10px 0; background: #2b2f36; cursor: pointer;
  font-weight: 600 }
#mesh-console div { display: flex; flex-wrap: wrap; gap: 4px; align-items: center; padding: 6px 0;
  border-top: 1px solid #444a54 }
#mesh-console b { flex: 1; font-weight: 400 }
#mesh-console p { display: flex; flex-wrap: wrap; gap: 4px; width: 100%; margin: 0 }
#mesh-console button { min-width: 28px; padding: 3px 8px; border: 0; border-radius: 6px; background: #4a515c;
  color: inherit; font: inherit; cursor: pointer }
#mesh-console button:active { background: #6d7785 }
@media (max-width: 1100px) {
  #mesh-console:has(details:not([open])) { top: 50%; right: 0; width: auto; padding: 0; border-radius: 6px 0 0 6px;
    transform: translateY(-50%) }
  #mesh-console details:not([open]) summary { list-style: none; writing-mode: vertical-rl; font-size: 10px;
    line-height: 14px }
}`;

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]>,
  ...children: (Element | string)[]
) {
  const made = document.createElement(tag);
  // Properties are set on the object and not as attributes, which is why handlers such as onclick
  // can be passed as functions.
  Object.assign(made as object, properties as object);
  // Strings become text nodes, so markup in a device name is shown as plain text.
  made.append(...children);
  return made;
}

/**
 * The label for screen readers can differ from the visible one, because "silent" stands in every
 * row and needs the device name to tell them apart.
 */
function checkBox(label: string, checked: boolean, change: (isChecked: boolean) => void, ariaLabel = label) {
  const box = element('input', { type: 'checkbox', checked, ariaLabel, onchange: () => change(box.checked) });
  return element('label', {}, box, label);
}

/** The network keeps the names of battery devices. */
const nameOf = ({ address, network = '', stored }: Node) =>
  world.networks.get(network)?.batteryDevices[address]?.name || stored.name || address;

function deviceRow(node: Node) {
  const { address } = node;
  // An empty name counts as none, so the address is shown when neither the network nor the device
  // has a name.
  const name = nameOf(node);
  const button = (label: string, onclick: () => void) =>
    element('button', { onclick, ariaLabel: `${name}: ${label}` }, label);
  // Keys are counted from 0 but shown from 1: the button "1" presses key 0.
  const buttons = keysOf(node).map(key => button(String(key + 1), () => simulation.press(address, key)));
  if (productOf(node).vendor.some(kind => kind.senses))
    buttons.push(button('Walk past', () => simulation.trigger(address)));
  // A row has a third child only if it has buttons. The list is sorted by the number of children,
  // so another optional element here would change the order.
  return element(
    'div',
    {},
    element('b', {}, isBattery(node) ? `${name} (battery)` : name),
    checkBox(
      'silent',
      faults.silentDevices.has(address),
      isSilent => simulation.silence(address, isSilent),
      `${name}: silent`,
    ),
    ...(buttons.length > 0 ? [element('p', {}, ...buttons)] : []),
  );
}

export function openConsole() {
  const summary = element('summary', {}, 'Simulated devices');
  const details = element('details', {}, summary);
  const list = () => {
    // Without a network there are no rows, and only the box for the range is left.
    const rows = (phone.network ? world.membersOf(phone.network) : []).map(deviceRow);
    // Those that can be pressed come first.
    rows.sort((one, other) => other.children.length - one.children.length);
    const range = checkBox('The phone is out of range', phone.isOutOfRange, simulation.walkAway);
    // The summary has to be passed again, since everything that isn't handed over is removed from
    // the panel.
    details.replaceChildren(summary, element('div', {}, range), ...rows);
  };
  // Runs on opening and on closing; before the first time the panel holds nothing but its summary.
  details.ontoggle = list;
  // The phone may have joined another network meanwhile.
  details.onmouseenter = () => details.open && list();
  // Each call adds another style and another panel, so one call for a page is enough.
  document.head.append(element('style', {}, STYLE));
  document.body.append(element('aside', { id: 'mesh-console', ariaLabel: 'Simulated devices' }, details));
}
