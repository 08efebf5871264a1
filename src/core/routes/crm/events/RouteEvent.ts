/** The account service's routes tell what all routes tell. */
export { RouteEvent } from '#core/routes/events/RouteEvent';
