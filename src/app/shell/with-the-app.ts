// Small files that a first screen needs and later ones share. They come with the app: each file fetched by itself costs a slow phone's start 5 ms.
import '../agenda/agenda/agenda-taps';
import '../agenda/event-look';
import '../core/title-case';
import '../device/file-input';
import '../device/social-sign-in';
import '../live/phone-calls.service';
import '../ui/empty-state/empty-state.component';
import '../ui/expandable/expandable.component';
import '../ui/load-failed/load-failed.component';
import '../ui/movable.directive';
import '../ui/piecemeal';
import '../ui/skeleton-list/skeleton-list.component';
import '../ui/tab-keys.directive';
