/**
 * Shows a message of the phone's own, also while the application is covered. Its user is asked for his consent
 * the first time; without it, or on a phone that has no such messages, nothing is shown.
 */
export async function notify(title: string, body: string): Promise<void> {
  if (!('Notification' in window) || (await Notification.requestPermission()) !== 'granted') return;
  await navigator.serviceWorker.register('notifications.js');
  const worker = await navigator.serviceWorker.ready;
  await worker.showNotification(title, { body });
}
