import { startingWorld } from '../app/platform/mesh/simulated/startingWorld';

const OF_EACH_SORT = 8;

/** "New colour lamp" for a `colourLamp`. */
const nameOfNew = (product: string) => `New ${product.replace(/[A-Z]/g, letter => ` ${letter.toLowerCase()}`)}`;

/** The labels on some devices of the simulated world: new ones, to be added, and some of a network, to be reset. */
export function deviceLabels() {
  const { nodes } = startingWorld();
  const [fresh, settled] = [nodes.filter(node => !node.network), nodes.filter(node => node.network)];
  return [...fresh.slice(0, OF_EACH_SORT), ...settled.slice(0, OF_EACH_SORT)].map(({ address, product, stored }) => ({
    label: address.replaceAll(':', ''),
    caption: `${stored.name ?? nameOfNew(product)}<br>${address}`,
  }));
}
