/**
 * Opens links in a new tab; asking for settings rejects.
 */
export async function openLink(address: string) {
  window.open(address, '_blank', 'noopener');
}

export async function openAppSettings() {
  throw new Error('A browser has no settings page to open');
}
