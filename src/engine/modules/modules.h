#pragma once

// What the phone brings along, called by class and operation name.
class Modules {};
